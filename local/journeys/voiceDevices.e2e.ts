import { expect, test } from 'vitest';
import { openSettings } from './account.ts';
import { journey } from './journey.ts';
import type { Person } from './openPerson.ts';
import { hear, join, look, voiceRooms } from './voiceRoom.ts';

const { ada, ben } = await journey({ people: ['ada', 'ben'], seeds: [voiceRooms] });

declare const unplug: (names: readonly string[]) => readonly string[];

/** Chromium's pretended microphones can't be unplugged, so the page is told that they were. Answers which were in use. */
const loosenDevices = ({ page }: Person) =>
  page.evaluate(() => {
    const media = navigator.mediaDevices;
    const [list, open] = [media.enumerateDevices.bind(media), media.getUserMedia.bind(media)];
    const opened = new Set<MediaStreamTrack>();
    let gone: readonly string[] = [];
    media.enumerateDevices = async () => (await list()).filter(({ label }) => !gone.includes(label));
    media.getUserMedia = async constraints => {
      const isThere = (await media.enumerateDevices()).some(({ kind }) => kind === 'audioinput');
      if (constraints?.audio && !isThere) throw new DOMException('There is no microphone', 'NotFoundError');
      const stream = await open(constraints);
      for (const track of stream.getAudioTracks()) opened.add(track);
      return stream;
    };
    Object.assign(globalThis, {
      unplug(names: readonly string[]) {
        gone = names;
        const used = [...opened].filter(({ label, readyState }) => gone.includes(label) && readyState === 'live');
        for (const track of used) {
          track.stop();
          track.dispatchEvent(new Event('ended'));
        }
        media.dispatchEvent(new Event('devicechange'));
        return used.map(({ label }) => label);
      },
    });
  });

const second = 'Fake Audio Input 2';
const all = ['Fake Default Audio Input', 'Fake Audio Input 1', second];
const microphone = () => ada.page.getByRole('combobox', { name: 'Microphone', exact: true });

test('people choose a microphone, are heard in its test, and find their choice after a restart', async () => {
  await openSettings(ada, 'Voice & Video');
  await microphone().click();
  await ada.page.getByRole('option', { name: second }).click();
  await ada.page.getByRole('button', { name: 'Start test' }).first().click();
  await ada.page.getByText('We can hear you.').waitFor();
  await ada.restart();
  await openSettings(ada, 'Voice & Video');
  await expect.poll(() => microphone().textContent()).toContain(second);
});

test('a conversation moves on when a microphone is unplugged, and waits for one where there is none', async () => {
  await loosenDevices(ada);
  await Promise.all([join(ada), join(ben)]);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await ada.page.keyboard.press('Escape');
  const [, used] = await Promise.all([
    ada.page.getByText('The selected microphone was removed. Corvela switched to an available input.').waitFor(),
    ada.page.evaluate(names => unplug(names), [second]),
  ]);
  expect(used).toEqual([second]);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await openSettings(ada, 'Voice & Video');

  await ada.page.evaluate(names => unplug(names), all);
  await ada.page.getByText('The selected microphone is no longer available.').waitFor();
  await expect.poll(async () => (await look(ada)).errorCode).toBe('VOICE_PERMISSION_DENIED');
  expect(await look(ada)).toMatchObject({ status: 'connected', muted: true });
  expect(await hear(ben, 'ada')).toBe(0);

  await ada.page.evaluate(() => unplug([]));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  expect(await look(ada)).toMatchObject({ muted: false, error: null });
});
