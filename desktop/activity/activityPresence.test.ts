import { expect, test } from 'vitest';
import { buildSnapshot } from './activityPresence.ts';

const inFront = (processName: string, title: string | null = null) => ({ foreground: { processName, title } });
const song = { title: ' Song ', artist: 'Band', app: 'Player.exe', playing: true };

test.each([
  [{ media: song }, 'Band — Song dinliyor', 'Player.exe'],
  [{ media: { ...song, artist: '', app: null } }, 'Song dinliyor', 'media'],
  [{ media: { ...song, playing: false } }, null, null],
  // A voice message that is heard in the small window of a conversation.
  [{ media: { ...song, title: 'Ada Lovelace', app: 'com.zuvan.desktop' } }, null, null],
  [inFront('Spotify', 'A - B - C'), 'C — A - B dinliyor', 'Spotify'],
  [inFront('Spotify', 'Spotify Premium'), null, null],
  [inFront('browser', 'Clip - YouTube - Browser'), 'Clip dinliyor', 'YouTube'],
  [inFront('browser', 'Clip · YouTube Music'), 'Clip dinliyor', 'YouTube'],
  [inFront('browser', 'Clip - YouTube'), 'Clip - YouTube dinliyor', 'YouTube'],
  [inFront('browser', '(3) YouTube - Browser'), null, null],
  [inFront('VALORANT-Win64-Shipping.exe'), 'Valorant oynuyor', 'VALORANT-Win64-Shipping.exe'],
  [inFront('game', 'Fortnite'), 'Fortnite oynuyor', 'game'],
  [{ ...inFront('chrome', 'Minecraft Wiki'), processes: ['cs2'] }, 'Counter-Strike 2 oynuyor', 'cs2'],
  // Short names of games hide in other words.
  [inFront('decoder'), null, null],
  [inFront('VSCodium'), null, null],
  [inFront('cod24-cod'), 'Call of Duty oynuyor', 'cod24-cod'],
  [inFront('FIFA23'), 'EA FC oynuyor', 'FIFA23'],
  [{}, null, null],
])('%j', (probe, statusText, source) => {
  expect(buildSnapshot(probe)).toMatchObject({ statusText, source, supported: true });
});
