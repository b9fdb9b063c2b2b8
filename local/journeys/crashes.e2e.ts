import { expect, test } from 'vitest';
import type { DesktopBridge } from '../../desktop/contract/bridge.ts';
import { openSettings } from './account.ts';
import { enterChannel, field } from './conversation.ts';
import { isFullLength } from './isFullLength.ts';
import { journey } from './journey.ts';

declare const zuvanDesktop: DesktopBridge;

const crashes = isFullLength ? 100 : 2;
/** What pages store is on the disk a second later, and a little more on a busy machine. */
const longestOnItsWay = 2_000;

const { ada, backend } = await journey({ people: ['ada'] });

/** Holds what was saved against what is there after the application has ended in the midst of it. */
function createRecord<Value>(read: () => Promise<Value>, first: Value) {
  let entries = [{ value: first, time: 0 }];
  return {
    last: () => entries.at(-1)!.value,
    async save(value: Value, work: () => Promise<unknown>) {
      const entry = { value, time: Number.POSITIVE_INFINITY };
      entries.push(entry);
      await work();
      entry.time = Date.now();
    },
    async check(end: number) {
      const certain = entries.findLastIndex(({ time }) => time < end - longestOnItsWay);
      const possible = entries.slice(certain).map(({ value }) => JSON.stringify(value));
      await expect.poll(async () => JSON.stringify(await read())).toBeOneOf(possible);
      entries = [{ value: await read(), time: 0 }];
    },
  };
}

/** Of a long list only the rows around its end exist. */
const newest = (texts: string[]) => texts.slice(-4);
const unsentMessages = createRecord(
  // One that was cut short is sent again after the start, and then says below its text why it was refused.
  async () =>
    newest(await ada.page.locator('[data-message-id]:has(.chat-recovery) p:not(.chat-recovery p)').allInnerTexts()),
  [],
);
const draft = createRecord(() => field(ada).inputValue(), '');
const theme = createRecord(() => ada.page.evaluate(() => document.documentElement.dataset.theme), 'light');
const volume = createRecord(
  () =>
    ada.page.evaluate(async () => {
      const answer = await zuvanDesktop.settings.get();
      return answer.ok ? answer.settings.inputVolume : undefined;
    }),
  1,
);

const steps = [
  async (round: number) => {
    const text = `Message ${round}`;
    await draft.save(text, () => field(ada).fill(text));
    await unsentMessages.save(newest([...unsentMessages.last(), text]), () => field(ada).press('Enter'));
    await draft.save('', () => expect.poll(() => field(ada).inputValue()).toBe(''));
  },
  async () => {
    await openSettings(ada, 'Appearance');
    const next = theme.last() === 'dark' ? 'light' : 'dark';
    await theme.save(next, () => ada.page.getByRole('radio', { name: next }).click());
    await ada.page.keyboard.press('Escape');
  },
  (round: number) =>
    volume.save(round / 1_000, () =>
      ada.page.evaluate(inputVolume => zuvanDesktop.settings.set({ inputVolume }), round / 1_000),
    ),
  async (round: number) => {
    await draft.save('', () => field(ada).fill(''));
    for (const letter of `Thought ${round}, written slowly`) {
      await draft.save(draft.last() + letter, () => ada.page.keyboard.type(letter, { delay: 50 }));
    }
  },
];

test(
  'however often the application ends without a warning, what was saved is there, whole',
  async () => {
    backend.trouble.refuse('rpc/send_', 403);
    await enterChannel(ada);
    for (let round = 1; round <= crashes; round++) {
      // Another one is the last each time, and is cut short.
      for (const index of steps.keys()) await steps[(index + round) % steps.length]!(round);
      const end = Date.now();
      await ada.crash();
      const recovered = ada.page.getByRole('button', { name: 'Continue normally' });
      await ada.page.addLocatorHandler(recovered, () => recovered.click());
      await enterChannel(ada);
      for (const record of [unsentMessages, draft, theme, volume]) await record.check(end);
    }
  },
  isFullLength ? 3_600_000 : undefined,
);
