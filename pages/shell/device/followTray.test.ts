import { afterAll, expect, test, vi } from 'vitest';
import type { TrayActionEvent } from '#contract/exchanges/trayExchanges.ts';
import { createStore } from '#core/state/store.ts';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { type PresencePreference, presenceControl } from '../chrome/presenceControl.ts';
import { provide } from '../kernel/service.ts';
import { notificationPolicy } from '../navigation/badgeFacts.ts';
import { createShell } from '../start/createShell.ts';
import { followTray } from './followTray.ts';

const pushToast = vi.spyOn(toasts, 'pushToast');
afterAll(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** Tells the page of every change, as the host does. */
function openTray() {
  const shown = { status: 'online', muted: false } as Pick<TrayActionEvent, 'status' | 'muted'>;
  let tell = (_: TrayActionEvent) => {};
  const choose = async (action: TrayActionEvent['action'], changes: Partial<typeof shown>) => {
    const event = { action, ...Object.assign(shown, changes) };
    await null;
    tell(event);
  };
  const tray = {
    setStatus: (status: typeof shown.status) => choose(status, { status }),
    setMuted: (muted: boolean) => choose('mute', { muted }),
    onAction(listener: typeof tell) {
      tell = listener;
      return () => {};
    },
  };
  vi.stubGlobal('window', { zuvanDesktop: { tray } });
  return { shown, choose };
}

test('what is chosen in the tray holds in the application, and the tray shows what holds there', async () => {
  const { shown, choose } = openTray();
  const preference = createStore<PresencePreference>('idle');
  // The backend doesn't take "invisible".
  const setPreference = async (next: PresencePreference) => next !== 'invisible' && preference.set(next);
  const policy = createStore(
    createShell({ userId: 'linus', features: [], report: vi.fn() }).use(notificationPolicy).getSnapshot(),
  );
  const setDoNotDisturb = (doNotDisturb: boolean) => policy.update(known => ({ ...known, doNotDisturb }));
  const provides = [
    provide(presenceControl, { ...preference, setPreference }),
    provide(notificationPolicy, { ...policy, setDoNotDisturb }),
  ];
  const shell = createShell({ userId: 'linus', features: [{ name: 'choices', provides }], report: vi.fn() });
  const stop = followTray(shell);
  const isMuted = () => shell.use(notificationPolicy).getSnapshot().doNotDisturb;
  expect(shown).toEqual({ status: 'idle', muted: false });

  await choose('dnd', { status: 'dnd' });
  expect(preference.getSnapshot()).toBe('dnd');
  await choose('invisible', { status: 'invisible' });
  await vi.waitFor(() => expect(shown.status).toBe('dnd'));
  // The host tells of the first when the second holds already.
  preference.set('online');
  preference.set('idle');
  await vi.waitFor(() => expect(shown.status).toBe('idle'));
  expect(preference.getSnapshot()).toBe('idle');

  await choose('mute', { muted: true });
  expect(isMuted()).toBe(true);
  await choose('mute', { muted: false });
  expect(isMuted()).toBe(false);
  await choose('mute', { muted: false });
  expect(pushToast.mock.calls.flat()).toEqual([
    'Your status is now Do not disturb.',
    'Notifications muted.',
    'Notifications unmuted.',
  ]);
  stop();
});
