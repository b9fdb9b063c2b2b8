import { expect, onTestFinished, test, vi } from 'vitest';
import * as sound from '#core/platform/playTones.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as audio from '#voice/devices/voiceAudioContext.ts';
import { chimeForGift } from './chimeForGift.ts';

test('a gift is heard once, and never by those who want silence', () => {
  const play = vi.spyOn(sound, 'playTones').mockReturnValue();
  vi.spyOn(audio, 'getVoiceAudioContext').mockReturnValue({} as AudioContext);
  const { shell } = renderInShell(null);
  chimeForGift(shell, 'one', true);
  chimeForGift(shell, 'one', true);
  expect(play).toHaveBeenCalledOnce();

  chimeForGift(shell, 'while the stream is silent', false);
  chimeForGift(shell, 'while the stream is silent', true);
  const usual = { muted: false, soundEnabled: true };
  onTestFinished(() => void settingsService.updateNotificationSettings(usual));
  for (const silence of [{ muted: true }, { soundEnabled: false }]) {
    settingsService.updateNotificationSettings({ ...usual, ...silence });
    chimeForGift(shell, JSON.stringify(silence), true);
  }
  expect(play).toHaveBeenCalledOnce();
});
