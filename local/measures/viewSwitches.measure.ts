import type { Measure } from './measure.ts';

export const measure: Measure = async ({ openPerson, floors }) => {
  const person = await openPerson();
  await person.page.locator('[data-nav-key="communities"]').waitFor();
  const times = await person.page.evaluate(switchViews);
  await person.close();
  // The first two load what they show.
  return [{ name: 'A view opens again', times: times.slice(2), floor: floors.frame, target: 50 }];
};

/** Runs in the page: goes back and forth between the feed and the communities. */
async function switchViews() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const times: number[] = [];
  for (let count = 0; count < 42; count++) {
    const toCommunities = count % 2 === 0;
    const button = document.querySelector<HTMLElement>(`[data-nav-key="${toCommunities ? 'communities' : 'feed'}"]`);
    const started = performance.now();
    button?.click();
    const isThere = () => (document.querySelector('.server-rail') !== null) === toCommunities;
    // Pressed while a frame is prepared, a view that is drawn at once belongs to that frame.
    await null;
    while (!isThere()) await nextFrame();
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
  }
  return times;
}
