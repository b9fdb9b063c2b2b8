import { Blob } from 'node:buffer';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { dub_voices } from '#local/backend/modules/live/dubVoice.ts';
import { publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import * as questions from '#shell/notices/askToConfirm.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { dubVoiceService, readDubVoiceState } from './dubVoiceService.ts';
import { VoiceDubbingSetup } from './VoiceDubbingSetup.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const user_id = smallPeople.ada.id;
// Stubbed globals and spies would otherwise reach into the next test.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Ten seconds at 64 kbit/s, as soon as somebody stops. */
class SampleRecorder {
  static isTypeSupported = () => true;
  state = 'inactive';
  mimeType = 'audio/webm;codecs=opus';
  ondataavailable = (_: { data: Blob }) => {};
  onstop = () => {};
  start() {
    this.state = 'recording';
  }
  stop() {
    this.state = 'inactive';
    // 80,000 bytes are 640,000 bits, which at 64,000 bits a second make ten seconds. The data must
    // come before `onstop`, as it does with a real recorder.
    this.ondataavailable({ data: new Blob([new Uint8Array(80_000)]) });
    this.onstop();
  }
}

test('a take whose answer is lost counts once, and one that never arrived can be sent again', async () => {
  vi.stubGlobal('MediaRecorder', SampleRecorder);
  // Requests go out with the one that Node knows.
  vi.stubGlobal('Blob', Blob);
  // No tracks, so there is nothing to switch off when recording ends.
  const getUserMedia = async () => ({ getTracks: () => [] });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  world.db(publisher_profiles).insert({ user_id, display_publisher_name: 'Ada' });
  renderInShell(<VoiceDubbingSetup />, [], user_id);
  const press = async (name: string) => fireEvent.click(await screen.findByRole('button', { name }));
  // Reads what the backend has stored, not what the screen claims.
  const seconds = () => world.db(dub_voices).get(user_id)?.sample_seconds;

  // The button stays locked until the box for consent is ticked.
  expect(await screen.findByRole('button', { name: 'Start setup' })).toHaveProperty('disabled', true);
  fireEvent.click(screen.getByRole('checkbox'));
  await press('Start setup');

  // Taken before the spy replaces it; otherwise the mock would call itself.
  const { requestDubVoice } = dubVoiceService;
  // 'lost' lets a take arrive but withholds the answer, 'refused' never sends it, and 'fine'
  // leaves everything alone. Steps other than 'sample' pass in all three cases.
  let fate = 'lost';
  vi.spyOn(dubVoiceService, 'requestDubVoice').mockImplementation(async (userId, step, signal) => {
    if (step.action === 'sample' && fate === 'refused') return null;
    const answer = await requestDubVoice(userId, step, signal);
    return step.action === 'sample' && fate === 'lost' ? null : answer;
  });
  await press('Record');
  await press('Stop recording');
  await press('Send recording');
  await waitFor(() => expect(seconds()).toBe(10));
  // The take was counted although its answer never came, so the screen must not offer to send it a
  // second time.
  await waitFor(() =>
    expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).not.toContain('Send recording'),
  );

  fate = 'refused';
  await press('Record');
  await press('Stop recording');
  await press('Send recording');
  await screen.findByText(/^Could not complete the step/);
  fate = 'fine';
  // The same take goes out again without a new recording.
  await press('Send recording');
  // Ten seconds from the lost answer and ten from this take. A total of 30 would mean that one of
  // them had counted twice.
  await waitFor(() => expect(seconds()).toBe(20));
});

test('a voice that is being made can be recorded as soon as it is there', async () => {
  const made = { enabled: true, maintenanceOnly: false, sampleSeconds: 0, captcha: null } as const;
  const request = vi.spyOn(dubVoiceService, 'requestDubVoice').mockResolvedValue({ ...made, status: 'creating' });
  renderInShell(<VoiceDubbingSetup />, [], user_id);
  await screen.findByText(/^Could not complete the step/);
  // The change has to be in place before the event below, which makes the page ask again.
  request.mockResolvedValue({ ...made, status: 'samples' });
  fireEvent(document, new Event('visibilitychange'));
  await screen.findByRole('button', { name: 'Record' });
});

test('whoever has their voice removed can leave at once, and hears of it if it is still there', async () => {
  vi.spyOn(questions, 'askToConfirm').mockResolvedValue(true);
  world.db(dub_voices).upsert({ user_id, language: 'tr' });
  // `meet` runs once the button is there, so that a refusal set in it hits the removal and not the
  // first loading.
  async function removeAndLeave(meet = () => {}) {
    const { unmount } = renderInShell(<VoiceDubbingSetup />, [], user_id);
    const remove = await screen.findByRole('button', { name: 'Remove my voice' });
    meet();
    await act(async () => fireEvent.click(remove));
    // Leaves right after the click, without waiting for any message on the screen.
    unmount();
  }
  let mend = () => {};
  await removeAndLeave(() => {
    mend = world.trouble.refuse('live-dub-voice', 409);
  });
  // The setup is gone by now, so the failure can reach the person just through a toast, which this
  // region shows.
  render(<ToastRegion />);
  await screen.findAllByText(/^Could not complete the step/);
  mend();
  await removeAndLeave();
  await waitFor(() => expect(world.db(dub_voices).get(user_id)).toBeUndefined());
});

/**
 * Each case changes one field of a valid state. Seconds out of range or with a fraction and an
 * unknown status spoil the whole state, while the captcha given here is merely read as null. A
 * missing maintenanceOnly counts as false.
 */
const state = { enabled: true, status: 'samples', sampleSeconds: 5 };
test.each([
  [{ sampleSeconds: 7_201 }, false],
  [{ sampleSeconds: 1.5 }, false],
  [{ status: 'dreaming' }, false],
  [{ captcha: 'R0lGODlh' }, true],
])('a state with %o counts: %s', (changes, counts) => {
  expect(readDubVoiceState({ ...state, ...changes })).toEqual(
    counts ? { ...state, maintenanceOnly: false, captcha: null } : null,
  );
});
