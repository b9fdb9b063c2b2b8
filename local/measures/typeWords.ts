/**
 * Runs in the page. Types each of the words into a field, a letter at a time from the empty field on, and answers how
 * long the page took to draw each. A time ends where the browser begins to paint.
 */
export async function typeWords({ field, words }: { field: string; words: readonly string[] }): Promise<number[]> {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const input = document.querySelector<HTMLInputElement>(field)!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
  const times: number[] = [];
  for (const word of words) {
    for (let length = 0; length <= word.length; length++) {
      await nextFrame();
      const started = performance.now();
      setValue.call(input, word.slice(0, length));
      input.dispatchEvent(new Event('input', { bubbles: true }));
      await nextFrame();
      times.push(performance.now() - started);
    }
  }
  return times;
}
