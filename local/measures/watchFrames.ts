/**
 * Runs in the page. The times between the frames until a text stands in a list. An object holds them, so that the answer
 * doesn't wait for them.
 */
export function watchFrames([list, text]: readonly [selector: string, text: string]): { times: Promise<number[]> } {
  async function watch() {
    const times: number[] = [];
    let last = await new Promise<number>(requestAnimationFrame);
    do {
      const now = await new Promise<number>(requestAnimationFrame);
      times.push(now - last);
      last = now;
    } while (!document.querySelector(list)?.textContent?.includes(text));
    return times;
  }
  return { times: watch() };
}
