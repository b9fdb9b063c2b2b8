import { startHost } from '../shell/startHost.ts';
import { type Floors, firstPicture, median } from './measure.ts';

export async function measureFloors(backend: string): Promise<Floors> {
  const samples = { window: [] as number[], roundTrip: [] as number[], frame: [] as number[] };
  for (let time = 0; time < 8; time++) {
    const started = Date.now();
    const host = startHost(`${import.meta.dirname}/emptyHost.ts`, { unseen: true });
    const page = await host.page(url => url.endsWith('Hello'));
    samples.window.push((await firstPicture(page)) - started);
    const { roundTrips, frames } = await page.evaluate(useBackendAndScreen, `${backend}/rest/v1/`);
    samples.roundTrip.push(...roundTrips);
    samples.frame.push(...frames);
    await host.stop();
  }
  return { window: median(samples.window), roundTrip: median(samples.roundTrip), frame: median(samples.frame) };
}

/** Runs in the page. */
async function useBackendAndScreen(address: string) {
  const roundTrips: number[] = [];
  const frames: number[] = [];
  for (let count = 0; count < 20; count++) {
    const started = performance.now();
    await (await fetch(address)).text();
    roundTrips.push(performance.now() - started);
  }
  let last = await new Promise(requestAnimationFrame);
  for (let count = 0; count < 20; count++) {
    const now = await new Promise(requestAnimationFrame);
    frames.push(now - last);
    last = now;
  }
  return { roundTrips, frames };
}
