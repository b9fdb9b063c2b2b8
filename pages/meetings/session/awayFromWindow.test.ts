import { expect, test, vi } from 'vitest';
import { createShell } from '#shell/start/createShell.ts';
import * as meetingService from './meetingService.ts';
import { meetingSession } from './meetingSession.ts';

test('whoever has left their window open and gone is away when a host lets them in', async () => {
  const create = vi.spyOn(meetingService, 'createMeetingService');
  const shell = createShell({ userId: 'ada', features: [], report: vi.fn() });
  await shell.use(meetingSession).open();
  const { isAway } = create.mock.lastCall![0];
  expect(isAway()).toBe(false);
  vi.spyOn(shell.attention, 'getSnapshot').mockReturnValue({ isWindowFocused: true, isLeft: true, shown: new Map() });
  expect(isAway()).toBe(true);
  create.mockRestore();
});
