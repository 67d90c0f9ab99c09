/** Brings the first of these places or groups that has a row into view, with the keyboard on it. */
export function focusPlace(list: Element | null | undefined, ids: (string | undefined)[]): void {
  const rows = [...(list?.querySelectorAll<HTMLElement>('[data-place-id]') ?? [])]
  const [row] = ids.flatMap((id) => rows.filter(({ dataset }) => dataset.placeId === id))
  const control = row?.querySelector('button') ?? row
  control?.focus()
}
