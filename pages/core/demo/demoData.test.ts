import { afterEach, expect, test, vi } from 'vitest';
import { createDemoData } from './demoData.ts';
import { createDemoSession } from './demoSession.ts';
import { demoUserId } from './mockMembers.ts';

afterEach(() => vi.unstubAllGlobals());

test('only the account of whoever started the demo signs in', async () => {
  vi.stubGlobal('window', { zuvanDemoAccount: { email: 'Demo@corvela.example', password: 'tea' } });
  const demo = createDemoSession(true);
  const events: string[] = [];
  const leave = demo.subscribe((event, session) => events.push(`${event} ${session?.user.id}`));
  await Promise.resolve();
  expect(demo.signIn('ada@corvela.example', 'tea')).toBeNull();
  expect(demo.signIn('demo@corvela.example', 'coffee')).toBeNull();
  expect(demo.signIn('demo@corvela.example', 'tea')?.user.id).toBe(demoUserId);
  demo.signOut();
  leave();
  demo.signIn('demo@corvela.example', 'tea');
  expect(events).toEqual(['INITIAL_SESSION undefined', `SIGNED_IN ${demoUserId}`, 'SIGNED_OUT undefined']);
  expect(createDemoSession(false).signIn('demo@corvela.example', 'tea')).toBeNull();
});

test('remembers viewers and reminders, and refuses what it does not know', () => {
  const demo = createDemoData();
  const [session] = demo.listDemoLiveSessions();
  const viewers = session?.viewerCount ?? 0;
  expect(demo.joinDemoLiveViewer('demo-live-1')).toBe(viewers + 1);
  expect(demo.findDemoLiveSession('demo-live-1')?.viewerCount).toBe(viewers + 1);
  expect(demo.leaveDemoLiveViewer('elsewhere')).toBeNull();
  const schedule = demo.demoSchedules[0]?.id ?? '';
  expect([demo.setDemoScheduleReminder(schedule, true), demo.setDemoScheduleReminder('none', true)]).toEqual([
    true,
    false,
  ]);
  expect([...demo.getDemoScheduleReminders()]).toEqual([schedule]);
});
