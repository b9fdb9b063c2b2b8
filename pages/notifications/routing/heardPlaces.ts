import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { NotificationPolicySnapshot } from '#shell/navigation/badgeFacts.ts';

/** All that is written somewhere, or only what calls for the person. */
export type HearingLevel = 'all' | 'mentions';

/** What the person wants to hear of in communities and channels. */
export interface HeardPlaces extends Omit<NotificationPolicySnapshot, 'doNotDisturb' | 'isBusy'> {
  /** By the id of the community or channel; only what somebody has chosen. */
  readonly levels: Readonly<Record<string, HearingLevel>>;
}

/** The same at the backend, which tells the person accordingly, whichever computer they sit at. */
export interface HeardPlacesClient {
  list(): Promise<ServiceResult<HeardPlaces>>;
  choose(placeId: string, isMuted: boolean, level: HearingLevel | null): Promise<ServiceResult>;
  /** Also tells when the connection is there or back. */
  follow(userId: string, listener: () => void): () => void;
}

interface ChoiceRow {
  community_id: string;
  channel_id: string | null;
  is_muted: boolean;
  level: HearingLevel | null;
}

const refusals = {
  list: failure('NOTIFICATION_CHOICES_FAILED', 'Corvela could not load what the person wants to hear of.'),
  choose: failure('NOTIFICATION_CHOICE_FAILED', 'Corvela could not store what the person wants to hear of.'),
};

export const createHeardPlacesClient = ({ getClient }: Pick<ServiceBackend, 'getClient'>): HeardPlacesClient => ({
  list: () => ask(getClient, readRows, refusals.list, toPlaces),
  choose: (target_place_id, next_muted, next_level) =>
    ask(
      getClient,
      client => client.rpc('choose_notifications', { target_place_id, next_muted, next_level }),
      refusals.choose,
    ),
  follow(userId, listener) {
    const client = getClient();
    if (!client) return () => {};
    const rows = { schema: 'public', table: 'notification_choices', filter: `user_id=eq.${userId}` };
    return keepChannel(client, {
      name: () => `notification-choices:${userId}:${crypto.randomUUID()}`,
      listen: opened => opened.on('postgres_changes', { event: '*', ...rows }, listener),
      onJoined: listener,
    });
  },
});

const readRows = (client: NonNullable<ReturnType<ServiceBackend['getClient']>>) =>
  client
    .from('notification_choices')
    .select('community_id, channel_id, is_muted, level')
    .overrideTypes<ChoiceRow[], { merge: false }>();

function toPlaces(rows: readonly ChoiceRow[]): HeardPlaces {
  const muted = rows.filter(row => row.is_muted);
  return {
    mutedCommunityIds: muted.filter(row => !row.channel_id).map(row => row.community_id),
    mutedChannelIds: muted.flatMap(row => row.channel_id ?? []),
    levels: Object.fromEntries(
      rows.flatMap(({ channel_id, community_id, level }) => (level ? [[channel_id ?? community_id, level]] : [])),
    ),
  };
}

export const heardPlacesClient = createHeardPlacesClient(serviceBackend);
