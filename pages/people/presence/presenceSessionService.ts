import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { PresencePreference } from '#shell/chrome/presenceControl.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type ProfilePrivacyService, profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { type GlobalPresenceStore, globalPresenceStore } from './globalPresenceStore.ts';
import { type PresenceStatusStore, presenceStatusStore } from './presenceStatusStore.ts';

interface PresenceSessionNeeds extends Pick<ServiceBackend, 'getClient'> {
  privacy: Pick<ProfilePrivacyService, 'getOwnSettingsSnapshot' | 'updateOwn'>;
  preference: PresenceStatusStore;
  shown: GlobalPresenceStore;
}

interface Session {
  /** Publishes what holds now; changes that come while it is busy are published together afterwards. */
  publish(): Promise<void>;
  /** Takes the person's presence back. */
  end(): Promise<void>;
}

/** The backend lets a session expire that has been silent three times as long. */
const heartbeat = 30_000;

/** Lets others see that the signed-in person is here, if the person wants them to. */
export function createPresenceSessionService({ getClient, privacy, preference, shown }: PresenceSessionNeeds) {
  const inTurn = createTaskQueues();
  let session: Session | undefined;

  /** The choice on this device may be older than one that was made elsewhere. */
  function adopt(isShared: boolean): void {
    shown.setSharingEnabled(isShared);
    if (isShared && preference.getSnapshot() === 'invisible') preference.set('online');
  }

  function setSharingEnabled(next: boolean): void {
    adopt(next);
    void session?.publish();
  }

  function open(client: SupabaseClient): Session {
    const sessionId = crypto.randomUUID();
    let joined: RealtimeChannel | undefined;
    let hasEnded = false;

    async function readSharing(): Promise<void> {
      const { settings, confirmed } = await privacy.getOwnSettingsSnapshot();
      if (confirmed && shown.getSnapshot().isShared === undefined) adopt(settings.showOnlineStatus);
    }

    const publish = createRefresh(async () => {
      if (hasEnded) return;
      if (shown.getSnapshot().isShared === undefined) await readSharing();
      const { isShared, preference: chosen } = shown.getSnapshot();
      if (isShared === undefined || hasEnded) return;
      const status = chosen === 'invisible' ? 'online' : chosen;
      if (isShared)
        void joined?.track({ status, visible: true, observed_at: new Date(serverClock.now()).toISOString() });
      else void joined?.untrack();
      const { error } = await client.rpc('set_my_presence_session', {
        target_session_id: sessionId,
        target_status: status,
        share_presence: isShared,
      });
      if (hasEnded) return;
      const { connection } = shown.getSnapshot();
      shown.setConnection(connection, error ? 'Presence sync is temporarily unavailable.' : undefined);
    });

    const timer = setInterval(publish, heartbeat);
    const leave = keepChannel(client, {
      name: `presence:session:${sessionId}`,
      config: { presence: { key: sessionId } },
      listen: channel => void channel.on('presence', { event: 'sync' }, () => {}),
      reportAs: 'presence',
      onStatus(status) {
        if (status !== 'connected') joined = undefined;
        if (status !== 'idle') shown.setConnection(status);
      },
      onJoined(channel) {
        joined = channel;
        void publish();
      },
    });
    return {
      publish,
      async end() {
        hasEnded = true;
        clearInterval(timer);
        // The server must not hear of the end before it has heard the rest.
        await publish();
        leave();
        await client.rpc('clear_my_presence_session', { target_session_id: sessionId });
      },
    };
  }

  async function stop(): Promise<void> {
    const ending = session;
    session = undefined;
    shown.setConnection('disconnected');
    await ending?.end();
  }

  preference.subscribe(() => void session?.publish());

  return {
    /** Publishes until the answer is called. */
    start(): () => Promise<void> {
      const client = getClient();
      if (client) session = open(client);
      else shown.setConnection('disconnected', 'Realtime presence is unavailable.');
      return stop;
    },
    setSharingEnabled,

    /**
     * A change to or from "invisible" holds for the whole account, so it is kept only once the backend has taken it. Whoever
     * chooses something else meanwhile gets that. Whoever is hidden by their privacy settings and doesn't want to be disturbed
     * stays hidden.
     */
    setPreference: (next: PresencePreference): Promise<ServiceResult> =>
      inTurn('own', async () => {
        const own = shown.getSnapshot();
        const isHidden = own.isShared === false || own.preference === 'invisible';
        const isAboutBeingSeen = [next, preference.getSnapshot()].includes('invisible') || (isHidden && next !== 'dnd');
        if (session && isAboutBeingSeen) {
          const answer = await privacy.updateOwn({ showOnlineStatus: next !== 'invisible' });
          // The person has left meanwhile.
          if (!session) return { ok: true, data: next };
          if (!answer.ok) return answer;
          setSharingEnabled(answer.data.showOnlineStatus);
        }
        preference.set(next);
        return { ok: true, data: next };
      }),
  };
}

export const presenceSessionService = kept('presenceSessionService', ({ use }) => {
  const needs = { privacy: use(profilePrivacyService), preference: use(presenceStatusStore) };
  return createPresenceSessionService({ ...serviceBackend, ...needs, shown: use(globalPresenceStore) });
});
