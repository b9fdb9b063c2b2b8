/*
 * Opens the same channel in two windows and times messages from the key press in one to the text
 * in the other. After that it writes messages straight into the database and records the reader's
 * frames, first with a short pause between messages and then with none. The typed messages come
 * first, since the inserted ones continue the sequence from the newest message found there.
 */
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { messages } from '../backend/modules/chat/messages.ts';
import { channels } from '../backend/modules/communities/communities.ts';
import { type Measure, repeat } from './measure.ts';
import { watchFrames } from './watchFrames.ts';

const burst = 200;

async function open(page: Page) {
  await page.getByRole('button', { name: 'Open The whole town' }).first().click();
  await page.locator('.message-list').waitFor();
}

/** Two windows in one channel: what one sends, and what many say at once. */
export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const [writer, reader] = [await openPerson(), await openPerson()];
  await open(writer.page);
  await open(reader.page);
  const field = writer.page.getByRole('textbox', { name: /^Message/ });
  let count = 0;
  // Whoever sends many more in so short a time is asked to slow down.
  const arrivals = await repeat(10, async () => {
    const text = `Message number ${++count}`;
    // Not awaited yet: the reader has to be watching before the message is sent, as the observer
    // looks only when something changes.
    const seen = reader.page.evaluate(waitForText, text);
    await field.fill(text);
    // Listens before the key is pressed, for the same reason. The time to fill the field thus
    // stays out of the result.
    const sent = writer.page.evaluate(waitForKey);
    await field.press('Enter');
    // Each page gives its time since the epoch, not since its own start, so the two can be
    // subtracted although the windows opened at different moments.
    return (await seen) - (await sent);
  });

  const channel = backend.db(channels).find({ name: 'town-square' })!;
  const { community_id, id: channel_id } = channel;
  const [first] = backend.db(messages).page({ channel_id }, { orderBy: 'sequence', descending: true, limit: 1 });
  // Shared by all that follow, so each inserted message gets a number one above the last and none
  // is used twice.
  let sequence = first!.sequence ?? 0;
  const say = (body: string) =>
    backend.db(messages).insert({ community_id, channel_id, author_id: first!.author_id, sequence: ++sequence, body });
  /** The frames of the reader while others talk. */
  async function watch(name: string, pause: number): Promise<number[]> {
    // The recorder has to be in place before the first message, and its end mark is the last one,
    // such as "Lively 200".
    const frames = await reader.page.evaluateHandle(watchFrames, ['.message-list', `${name} ${burst}`] as const);
    for (let number = 1; number <= burst; number++) {
      say(`${name} ${number}`);
      if (pause) await setTimeout(pause);
    }
    return frames.evaluate(({ times }) => times);
  }
  const lively = await watch('Lively', 10);
  // The sequence makes each name new: if one run is called "Burst 1200", the next is "Burst 1400".
  // Otherwise the last line of an earlier run, still in the list, could be taken for the end of
  // this one.
  const longest = await repeat(5, async () => Math.max(...(await watch(`Burst ${sequence}`, 0))));
  await Promise.all([writer.close(), reader.close()]);
  return [
    {
      name: 'A message is in the other window',
      times: arrivals,
      floor: floors.roundTrip,
      target: floors.roundTrip + 50,
    },
    { name: `A frame while ${burst} messages arrive`, times: lively, floor: floors.frame, target: 2 * floors.frame },
    { name: 'The longest when all come at once', times: longest, floor: floors.frame, target: 100 },
  ];
};

/* These run in the page. */

const waitForKey = () =>
  new Promise<number>(done =>
    addEventListener('keydown', () => done(performance.timeOrigin + performance.now()), { capture: true, once: true }),
  );

function waitForText(text: string): Promise<number> {
  return new Promise((done, fail) => {
    // The plain name is imported from the promise timers in this module, so the global one is
    // spelled out. Once the text was seen, the late rejection has no effect.
    globalThis.setTimeout(() => fail(new Error(`Nobody sees "${text}".`)), 10_000);
    const observer = new MutationObserver(() => {
      if (!document.querySelector('.message-list')?.textContent?.includes(text)) return;
      observer.disconnect();
      done(performance.timeOrigin + performance.now());
    });
    // Observes the whole body, so that it also works if the list itself is replaced.
    observer.observe(document.body, { childList: true, subtree: true, characterData: true });
  });
}
