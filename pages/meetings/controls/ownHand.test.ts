import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { meetingSignalService } from '../signals/meetingSignalService.ts';
import { ownHand } from './ownHand.ts';

test('a hand goes up and down with each press, also while the backend hasn’t answered, and then stands as it is known', async () => {
  const participants = [{ id: 'ada', isLocal: true, role: 'member' }] as never;
  const session = createStore<MeetingSessionSnapshot>({ ...idleMeeting, participants });
  const hear = (handRaised: boolean) =>
    session.update(now => ({ ...now, hands: [{ participantId: 'ada', handRaised }] as never }));
  const { promise, resolve } = Promise.withResolvers<ServiceResult>();
  const apply = vi.spyOn(meetingSignalService, 'applyHandAction').mockReturnValue(promise);
  const features = [{ name: 'meeting', provides: [standIn(meetingSession, session)] }];
  const hand = createShell({ userId: 'ada', features, report: vi.fn() }).use(ownHand);
  const shown: boolean[] = [];
  const presses = [1, 2, 3].map(() => {
    const press = hand.toggle();
    shown.push(hand.getSnapshot().isUp);
    return press;
  });
  expect([shown, apply.mock.calls.map(([, action]) => action)]).toEqual([
    [true, false, true],
    ['raise', 'lower', 'raise'],
  ]);
  resolve({ ok: true, data: undefined });
  await Promise.all(presses);
  expect(hand.getSnapshot().isUp).toBe(true);
  hear(true);
  hear(false);
  expect(hand.getSnapshot().isUp).toBe(false);
  apply.mockRestore();
});
