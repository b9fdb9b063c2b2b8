/** Zero and two round numbers above it, of which the last covers the largest value. */
export function axisSteps(largest: number): [number, number, number] {
  const half = largest > 0 ? largest / 2 : 1;
  const unit = 10 ** Math.floor(Math.log10(half));
  const step = [1, 2, 2.5, 5, 10].find(factor => factor * unit >= half)! * unit;
  return [0, step, 2 * step];
}
