import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { openPerson } from '../journeys/openPerson.ts';
import type { Measure } from './measure.ts';

export const measure: Measure = async ({ pages, floors }) => {
  const data = mkdtempSync(join(tmpdir(), 'computer-'));
  const newcomer = await openPerson('newcomer', pages, data, {}, true);
  await newcomer.page.getByRole('checkbox', { name: 'Show me every setting' }).check();
  await newcomer.page.getByText('Step 1 of 8', { exact: true }).waitFor();
  const times = await newcomer.page.evaluate(walk);
  await newcomer.close();
  rmSync(data, { recursive: true });
  return [{ name: 'The next step of the setup', times, floor: floors.frame, target: 100 }];
};

/** Runs in the page: goes through all steps and back, three times. */
async function walk() {
  const nextFrame = () => new Promise(requestAnimationFrame);
  const title = () => document.querySelector('.first-launch-setup h1')?.textContent;
  const times: number[] = [];
  for (let count = 0; count < 36; count++) {
    const isOnward = count % 12 < 6;
    const before = title();
    const started = performance.now();
    document.querySelector<HTMLElement>(`.first-launch-actions ${isOnward ? '.primary' : '.secondary'}`)?.click();
    // What a step shows beside its heading may come later.
    const isThere = () => title() !== before && document.querySelector('.account-setup-heading + *');
    do await nextFrame();
    while (!isThere());
    // The frame that was prepared now is on screen when the next one begins.
    await nextFrame();
    times.push(performance.now() - started);
    await new Promise(done => setTimeout(done, 100));
  }
  return times;
}
