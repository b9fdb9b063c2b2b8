/** Runs in the page. Scrolls a list to its end and answers how long each picture took. */
export async function scrollToEnd(selector: string): Promise<number[]> {
  const view = document.querySelector(selector)!;
  const frames: number[] = [];
  let last = await new Promise<number>(requestAnimationFrame);
  while (view.scrollTop + view.clientHeight < view.scrollHeight - 1) {
    view.scrollTop += 120;
    const now = await new Promise<number>(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  return frames;
}
