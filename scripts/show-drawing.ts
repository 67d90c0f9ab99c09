/** Shows how many pictures are drawn, in one line that counts up. In a log, prints a new line for each quarter. */
export function showDrawing(done: number, all: number): void {
  const line = `Drawing pictures … ${done} of ${all}`
  const quarter = (count: number) => Math.floor((4 * count) / all)
  if (process.stdout.isTTY) process.stdout.write(`\r${line}${done === all ? '\n' : ''}`)
  else if (done === 1 || quarter(done) > quarter(done - 1)) console.log(line)
}
