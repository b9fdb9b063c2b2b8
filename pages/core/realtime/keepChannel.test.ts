import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type SampleBackend, startSample } from '#local/backend/core/testing/sampleClients.ts';
import { ada, kitchen, notes } from '#local/backend/core/testing/sampleModule.ts';
import { emergencyKillSwitches } from '../flags/emergencyKillSwitches.ts';
import { networkStatusService } from '../network/networkStatusService.ts';
import { sleepWakeResumeService } from '../network/sleepWakeResumeService.ts';
import { keepChannel } from './keepChannel.ts';

let sample: SampleBackend;
beforeAll(async () => {
  sample = await startSample();
});
afterAll(() => sample.stop());

function listen(pause = 5) {
  const heard: string[] = [];
  const stop = keepChannel(sample.ada, {
    name: 'kitchen',
    listen: channel =>
      void channel.on('postgres_changes', { event: 'INSERT', schema: 'public', table: 'notes' }, ({ new: note }) =>
        heard.push(note.body),
      ),
    onJoined: (_, isReturn) => heard.push(isReturn ? 'back' : 'here'),
    onStatus: status => heard.push(status),
    pauses: [pause],
  });
  const next = async (...expected: string[]) => {
    await vi.waitFor(() => expect(heard).toEqual(expected));
    heard.length = 0;
  };
  return { next, stop };
}
const say = (body: string) => sample.backend.db(notes).insert({ room_id: kitchen, author_id: ada, body });

test('a kept channel comes back, whoever has ended it, and hears what is said then', async () => {
  const { next, stop } = listen();
  await next('connecting', 'connected', 'here');
  for (const end of ['closeSockets', 'closeChannels', 'closeChannels'] as const) {
    sample.backend.trouble[end]();
    await next('reconnecting', 'connected', 'back');
    say(end);
    await next(end);
  }
  stop();
  await next('idle');
  await vi.waitFor(() => expect(sample.backend.joinedTopics()).toEqual([]));
});

test('what a channel tells the changes of is read when it is there, and again when it is back', async () => {
  const topics: string[][] = [];
  const catchUp = () => topics.push(sample.backend.joinedTopics());
  const stop = keepChannel(sample.ada, { name: 'kitchen', listen: () => {}, catchUp, pauses: [5] });
  await vi.waitFor(() => expect(topics).toHaveLength(1));
  sample.backend.trouble.closeChannels();
  await vi.waitFor(() => expect(topics).toHaveLength(2));
  stop();
  expect(topics.map(({ length }) => length)).toEqual([1, 1]);
});

test('one that ends while another of its name begins takes nothing away from it', async () => {
  const first = listen();
  await first.next('connecting', 'connected', 'here');
  first.stop();
  const second = listen();
  await second.next('connecting', 'connected', 'here');
  expect(sample.ada.getChannels()).toHaveLength(1);
  say('hello');
  await second.next('hello');
  second.stop();
});

test('somebody who comes back to the application waits for no pause', async () => {
  const { next, stop } = listen(600_000);
  await next('connecting', 'connected', 'here');
  sample.backend.trouble.closeChannels();
  await next('reconnecting');
  sleepWakeResumeService.triggerManualResume();
  await next('connected', 'back');
  stop();
});

test('one that the backend refuses is asked for ever less often, until connection or session change', async () => {
  const open = vi.spyOn(sample.ada, 'channel');
  const rows = { event: '*', schema: 'public', table: 'nothing' } as const;
  const stop = keepChannel(sample.ada, {
    name: 'nothing',
    listen: channel => void channel.on('postgres_changes', rows, () => {}),
    pauses: [5, 600_000],
  });
  const settle = async (times: number) => {
    await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(times));
    await vi.waitFor(() => expect(sample.ada.getChannels()).toEqual([]));
  };
  await settle(2);
  sleepWakeResumeService.triggerManualResume();
  await settle(4);
  await sample.ada.auth.refreshSession();
  await settle(6);
  stop();
});

test('live news rests while the service’s operators have turned it off', async () => {
  const { next, stop } = listen();
  await next('connecting', 'connected', 'here');
  emergencyKillSwitches.applyRemoteConfig({ disableRealtime: true });
  await next('disconnected');
  await vi.waitFor(() => expect(sample.backend.joinedTopics()).toEqual([]));
  emergencyKillSwitches.clearRemoteConfig();
  await next('connecting', 'connected', 'back');
  stop();
});

test('while the operators have turned it off people are told, and what happens is looked for', async () => {
  const realtime = () => networkStatusService.getSnapshot().realtime;
  vi.useFakeTimers();
  emergencyKillSwitches.applyRemoteConfig({ disableRealtime: true });
  const look = vi.fn();
  const stop = keepChannel(sample.ada, { name: 'kitchen', listen: () => {}, reportAs: 'feed', onSilence: look });
  expect(realtime()).toBe('offline');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(look).toHaveBeenCalledTimes(2);
  stop();
  expect(realtime()).toBe('unknown');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(look).toHaveBeenCalledTimes(2);
  emergencyKillSwitches.clearRemoteConfig();
  vi.useRealTimers();
});

test('one that nobody answers at first comes up by itself', async () => {
  const mend = await sample.backend.trouble.outage();
  const { next, stop } = listen();
  await next('connecting', 'disconnected');
  await mend();
  await next('connected', 'here');
  stop();
});
