/** One line that counts the pictures being drawn. Where lines can't be rewritten, as in a log, one for each quarter. */
export function showDrawing(done: number, all: number): void {
  const line = `Drawing pictures … ${done} of ${all}`
  const quarter = (count: number) => Math.floor((4 * count) / all)
  if (process.stdout.isTTY) process.stdout.write(`\r${line}${done === all ? '\n' : ''}`)
  else if (done === 1 || quarter(done) > quarter(done - 1)) console.log(line)
}
