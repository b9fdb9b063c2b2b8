import { afterEach, expect, test, vi } from 'vitest';
import type { CompanionPreferences, CompanionWindowType } from '#contract/exchanges/companionExchanges.ts';
import { groupConversations } from '#direct/groups/groupConversations.ts';
import * as chime from '#direct/screen/chimeForMessage.ts';
import { attentionId } from '#shell/attention/attention.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import { createShell } from '#shell/start/createShell.ts';
import { standIn } from '#shell/start/standIn.ts';
import { smallWindows } from '../mainWindow/smallWindows.ts';
import { showCard } from './showCard.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

type Wishes = Partial<CompanionPreferences> & { isLocked?: boolean };

test.each<[seen: CompanionWindowType[], Wishes, told: boolean, cards: number]>([
  [['home'], {}, true, 1],
  [[], {}, false, 0],
  [['notification'], {}, false, 0],
  [['home'], { showNotifications: false }, false, 0],
  [['home'], { isLocked: true }, false, 0],
  [['home', 'gaming'], {}, true, 1],
  [['gaming'], { gamingNotificationPolicy: 'mute' }, true, 0],
  [['gaming'], { gamingNotificationPolicy: 'mute', showNotifications: false }, true, 0],
  [['home'], { gamingNotificationPolicy: 'mute' }, true, 1],
])('with %j in view and %j a message is told: %j, on %i cards', async (seen, { isLocked, ...wishes }, told, cards) => {
  const chimes = vi.spyOn(chime, 'chimeForMessage').mockReturnValue();
  const openWindow = vi.fn(async () => ({ key: '', created: true }));
  const getPreferences = async () => ({
    showNotifications: true,
    gamingNotificationPolicy: 'direct-messages',
    ...wishes,
  });
  vi.stubGlobal('window', { zuvanDesktop: { companion: { openWindow, getPreferences } } });
  const groups = { getSnapshot: () => ({ groups: [{ id: 'crew' }] }) };
  const features = [{ name: 'groups', provides: [standIn(groupConversations, groups)] }];
  const shell = createShell({ userId: 'elif', features, report: vi.fn() });
  if (isLocked) shell.use(quickLock).lock();
  shell.use(smallWindows).set(new Map(seen.map(type => [Symbol(type), { type }])));
  expect(await showCard(shell, 'quay')).toBe(told);
  // Of a group a toast tells wherever a card would tell of one person.
  expect(await showCard(shell, 'crew')).toBe(told && !cards);
  expect(openWindow.mock.calls).toHaveLength(cards);
  expect(chimes).toHaveBeenCalledTimes(cards);
  // Of other news there is no card, and who plays gets no toast of them.
  expect(await showCard(shell)).toBe(seen.includes('gaming'));
  shell.use(quickLock).unlock();
});

test.each([
  { main: 'quay', small: undefined, sounds: 0 },
  { main: 'bench', small: 'quay', sounds: 0 },
  { main: 'bench', small: 'bench', sounds: 1 },
])('a message sounds once, also where its conversation is open: $main, $small', async ({ main, small, sounds }) => {
  const chimes = vi.spyOn(chime, 'chimeForMessage').mockReturnValue();
  const openWindow = async () => ({ key: '', created: true });
  const getPreferences = async () => ({ showNotifications: true, gamingNotificationPolicy: 'direct-messages' });
  vi.stubGlobal('window', { zuvanDesktop: { companion: { openWindow, getPreferences } } });
  const shell = createShell({ userId: 'elif', features: [], report: vi.fn() });
  shell.attention.show(attentionId.directMessages(main), true);
  shell.use(smallWindows).set(new Map([[Symbol(), { type: 'chat', conversationId: small }]]));
  expect(await showCard(shell, 'quay')).toBe(true);
  expect(chimes).toHaveBeenCalledTimes(sounds);
});
