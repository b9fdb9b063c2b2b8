import { setTimeout } from 'node:timers/promises';
import { live_viewers } from '../backend/modules/live/viewers.ts';
import { type Measure, median, repeat } from './measure.ts';
import { addMeasuredStream } from './measuredStream.ts';

/** From the wish to watch until something of the stream can be seen. */
export const measure: Measure = async ({ openPerson, backend, mediaServer }) => {
  const room = addMeasuredStream(backend.db);
  const person = await openPerson();
  const { page } = person;
  // What the page has loaded is looked up below, and it remembers only so much.
  await page.evaluate(() => performance.setResourceTimingBufferSize(2_000));
  await page.locator('[data-nav-key="live"]').click();
  const card = page.locator('.live-now-card > button', { hasText: 'Painting water' }).first();
  const open = async () => {
    await card.waitFor();
    const time = await card.evaluate(openStream);
    await page.locator('.live-watch-header > button').first().click();
    // The next stream begins when the last has been left.
    while (backend.db(live_viewers).where({}).length) await setTimeout(100);
    return time;
  };
  // The first time also loads the client.
  await open();
  const openings = await repeat(8, open);
  const { token } = mediaServer.issueToken({ room, identity: 'bare', name: 'Bare', sources: [] });
  const floor = median(await repeat(8, () => page.evaluate(watchBarely, { url: mediaServer.url, token })));
  await person.close();
  return [{ name: 'A stream shows its first picture', times: openings, floor, target: 1.5 * floor }];
};

async function openStream(card: HTMLElement | SVGElement): Promise<number> {
  const started = performance.now();
  card.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  let video: HTMLVideoElement | null = null;
  while (!video) {
    await new Promise(requestAnimationFrame);
    video = document.querySelector('.live-player > video');
  }
  await new Promise(seen => video.requestVideoFrameCallback(seen));
  return performance.now() - started;
}

/** The same client in the same room, and nothing around it. */
async function watchBarely({ url, token }: { url: string; token: string }): Promise<number> {
  const script = performance.getEntriesByType('resource').find(({ name }) => name.includes('livekit-client'))!;
  const { Room }: typeof import('livekit-client') = await import(script.name);
  const room = new Room();
  const video = document.createElement('video');
  video.muted = true;
  const seen = new Promise(done => video.requestVideoFrameCallback(done));
  room.on('trackSubscribed', track => track.kind === 'video' && track.attach(video));
  const started = performance.now();
  await room.connect(url, token);
  await seen;
  const time = performance.now() - started;
  await room.disconnect();
  return time;
}
