/** What one press on "+" multiplies a view's zoom by. */
export const zoomStep = 1.25
