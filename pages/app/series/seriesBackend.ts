import type { SupabaseClient } from '@supabase/supabase-js';
import { broadcasterId, channelId, communityId, driver, type RowListener, type SeriesStage } from './seriesStage.ts';

type Answer = { readonly data: unknown; readonly error: object | null };
type Given = Readonly<Record<string, unknown>>;

const there = (data: unknown): Answer => ({ data, error: null });
const refuse = (code: string): Answer => ({ data: null, error: { code, message: code } });
const now = () => new Date().toISOString();

/** A request that is put together step by step. It begins when somebody waits for it. */
function request(answer: (ids: readonly string[], isOne: boolean) => Answer | Promise<Answer>): object {
  let ids: readonly string[] = [];
  let isOne = false;
  const steps: object = new Proxy(
    {},
    {
      get(_, step) {
        if (step === 'then') {
          return (...after: Parameters<Promise<Answer>['then']>) =>
            Promise.resolve()
              .then(() => answer(ids, isOne))
              .then(...after);
        }
        return (_column: string, value?: unknown) => {
          if (step === 'in') ids = value as readonly string[];
          if (step === 'single' || step === 'maybeSingle') isOne = true;
          return steps;
        };
      },
    },
  );
  return steps;
}

/** Answers as a backend would that knows one stream. What matters to a test comes from its driver. */
export function createSeriesBackend(stage: SeriesStage): SupabaseClient {
  async function answer(procedure: string, given: Given): Promise<Answer> {
    const { userId, count } = stage;
    const { target_session_id } = given;
    if (procedure.endsWith('_live_watch_queue')) {
      count(procedure.split('_')[0]!);
      return there(await driver.fixtureQueueRpc(userId, procedure, target_session_id));
    }
    if (procedure.endsWith('_community_live_screen_viewer')) {
      return there(await driver.fixtureQueueRpc(userId, procedure, target_session_id));
    }
    switch (procedure) {
      case 'read_root_kivo_finance':
        return driver.fixtureRootRpc(userId, procedure, null);
      case 'apply_root_kivo_finance':
        return driver.fixtureRootRpc(userId, procedure, given);
      case 'read_my_live_ad_revenue':
        return there(await driver.fixtureCreatorRevenueRpc(userId));
      case 'authorize_creator_studio_access':
        return there([{ ...ownStream, session_id: target_session_id, broadcaster_user_id: userId, started_at: now() }]);
      case 'get_visible_live_screen_session':
        return there([{ ...watchedStream, id: target_session_id, started_at: now() }]);
      case 'get_current_regional_safety_decision': {
        const { target_context_id: context_id, target_action: action } = given;
        return there([{ ...allowed, user_id: userId, context_id, action, evaluated_at: now() }]);
      }
    }
    if (stage.hasMedia && procedure === 'read_my_live_instream_ad_projection') {
      count('adReads');
      const data = await driver.fixtureAdRpc(userId, given);
      if ((data as { state?: unknown } | null)?.state === 'NONE') count('adNone');
      return there(data);
    }
    if (stage.hasMedia && procedure === 'record_my_live_instream_ad_event') {
      const isTaken = await driver.fixtureAdRpc(userId, given);
      if (isTaken === true && given.kind === 'IMPRESSION') count('adImpressions');
      return there(isTaken);
    }
    return refuse('FIXTURE_RPC_UNAVAILABLE');
  }

  function openChannel(name: string) {
    let listener: RowListener = () => {};
    const channel = {
      on(_kind: string, _filter: object, hear: RowListener) {
        listener = hear;
        return channel;
      },
      subscribe() {
        if (name.startsWith('live-screen-session:')) stage.join(channel, listener);
        return channel;
      },
      send: async () => 'ok',
      track: async () => 'ok',
      presenceState: () => ({}),
    };
    return channel;
  }

  const readUser = () => ({ id: stage.userId });
  return {
    auth: {
      getUser: async () => there({ user: readUser() }),
      getSession: async () => there({ session: { user: readUser() } }),
      onAuthStateChange: () => ({ data: { subscription: { unsubscribe() {} } } }),
    },
    functions: { invoke: async () => refuse('FIXTURE_DISABLED') },
    from: (table: string) =>
      request((ids, isOne) => {
        if (isOne) return there(null);
        const found = table === 'creator_ad_preferences' ? [] : ids;
        return there(found.map(id => ({ id, last_heartbeat_at: now() })));
      }),
    rpc: (procedure: string, given: Given = {}) => request(() => answer(procedure, given)),
    channel: openChannel,
    removeChannel: async (channel: object) => stage.leave(channel),
  } as unknown as SupabaseClient;
}

const place = { status: 'live', community_id: communityId, channel_id: channelId };
const ownStream = { ...place, title: 'Yerel stüdyo kanıtı', is_owner: true };
const watchedStream = {
  ...place,
  title: 'Topluluk yayını',
  livekit_room_name: 'watch-fixture',
  broadcaster_user_id: broadcasterId,
  broadcaster_display_name: 'Yayıncı',
  community_name: 'Topluluk',
  channel_name: 'Canlı yayın',
  viewer_count: 0,
};
const allowed = { allowed: true, reason: 'ALLOWED', policy_revision: 'fixture' };
