import { fireEvent, render, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { VoicePlayer } from './VoicePlayer.tsx';

afterEach(() => vi.unstubAllGlobals());

test('a long recording gets its wave when somebody listens to it', async () => {
  const headers = { 'content-length': String(5 * 1024 ** 2) };
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response('sound', { headers })),
  );
  const samples = Float32Array.from({ length: 2_600 }, (_, at) => at / 2_600);
  const sound = { getChannelData: () => samples };
  vi.stubGlobal(
    'OfflineAudioContext',
    class {
      decodeAudioData = async () => sound;
    },
  );
  const { container } = render(<VoicePlayer src="https://media.corvela.example/talk.webm" label="Play" />);
  const line = () => container.querySelector('.ui-voice-wave path')?.getAttribute('d');
  const flat = line();
  await waitFor(() => expect(fetch).toHaveBeenCalledTimes(1));
  expect(line()).toBe(flat);
  fireEvent.play(container.querySelector('audio')!);
  await waitFor(() => expect(line()).not.toBe(flat));
});
