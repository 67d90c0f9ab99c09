import { ref } from 'vue'

interface Expandable<Row> {
  expanded: boolean
  readonly long: boolean
  readonly shown: readonly Row[]
}

export function useExpandable<Row>(rows: () => readonly Row[], limit: number): Expandable<Row> {
  const expanded = ref(false)
  return {
    get expanded() {
      return expanded.value
    },
    set expanded(value) {
      expanded.value = value
    },
    get long() {
      return rows().length > limit
    },
    get shown() {
      return expanded.value ? rows() : rows().slice(0, limit)
    },
  }
}
