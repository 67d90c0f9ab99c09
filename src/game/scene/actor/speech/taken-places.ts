/** The boxes that speech bubbles must not cover. They are sorted into horizontal strips, which makes searches fast. */

export interface BubbleBox {
  left: number
  bottom: number
  width: number
  height: number
}

const SHELF = 32 // height of a strip, in map px

export class TakenPlaces {
  readonly all: BubbleBox[] = []
  private readonly shelves = new Map<number, BubbleBox[]>()

  constructor(boxes: readonly BubbleBox[]) {
    for (const box of boxes) this.add(box)
  }

  add(box: BubbleBox): void {
    this.all.push(box)
    for (let shelf = Math.floor((box.bottom - box.height) / SHELF); shelf * SHELF < box.bottom; shelf++) {
      const boxes = this.shelves.get(shelf)
      if (boxes) boxes.push(box)
      else this.shelves.set(shelf, [box])
    }
  }

  findAt(left: number, bottom: number, width: number, height: number): BubbleBox | undefined {
    const [right, top] = [left + width, bottom - height]
    for (let shelf = Math.floor(top / SHELF); shelf * SHELF < bottom; shelf++) {
      for (const box of this.shelves.get(shelf) ?? [])
        if (box.left < right && left < box.left + box.width && box.bottom - box.height < bottom && top < box.bottom)
          return box
    }
    return undefined
  }
}
