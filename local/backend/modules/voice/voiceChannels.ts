import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, every, fn, topic } from '../../core/module.ts';
import { Refusal, type Row } from '../../core/schema.ts';
import { canViewChannel, channels, isMember, may } from '../communities/communities.ts';
import { isRestricted } from '../communities/memberRestrictions.ts';
import type { CredentialRequest, DecideRoom } from './credentials.ts';

/** Why somebody may not enter a voice channel. Whoever is timed out may still watch what is shown there. */
export function findBarrier(
  db: Database,
  channel: Row<typeof channels>,
  user_id: string,
  isWatching = false,
): Refusal | undefined {
  const { community_id } = channel;
  const refuse = (code: string, message: string) => new Refusal(403, code, message);
  if (!isMember(db, community_id, user_id)) return refuse('VOICE_MEMBERSHIP_REQUIRED', 'Only members may enter.');
  if (!canViewChannel(db, channel, user_id)) {
    return refuse('VOICE_PRIVATE_CHANNEL_FORBIDDEN', 'This channel is private.');
  }
  const place = { community_id, user_id };
  const isBarred = isRestricted(db, 'ban', place) || (!isWatching && isRestricted(db, 'timeout', place));
  return isBarred || !may(db, user_id, 'joinVoice', { community_id, channel })
    ? refuse('VOICE_CHANNEL_FORBIDDEN', 'This person may not enter voice channels here.')
    : undefined;
}

export const roomOfChannel = ({ id, community_id }: Pick<Row<typeof channels>, 'id' | 'community_id'>): string =>
  `community:${community_id}:voice:${id}`;

/** A role may be taken from people, or a channel closed to them, while they are inside and hear the others. */
export const followRights = every(1_000, ({ db, mediaServer }) => {
  for (const channel of db(channels).where({ type: 'voice' })) {
    const room = roomOfChannel(channel);
    for (const { identity, canPublish } of mediaServer?.listGuests(room) ?? []) {
      const [user = ''] = identity.split(':');
      if (findBarrier(db, channel, user, !canPublish)) mediaServer?.removeGuest(room, identity);
    }
  }
});

/** Finds the voice channel that somebody may enter. Who may not enter doesn't learn who is there either. */
export function findVoiceChannel({ db, me }: Ctx, { communityId, channelId }: CredentialRequest) {
  const channel = typeof channelId === 'string' ? db(channels).get(channelId) : undefined;
  if (channel?.community_id !== communityId || channel?.type !== 'voice') {
    throw new Refusal(400, 'VALIDATION_ERROR', 'A valid communityId and channelId are required.');
  }
  const barrier = findBarrier(db, channel, me);
  if (barrier) throw barrier;
  return { channel, room: roomOfChannel(channel) };
}

/** The room of the media server that people meet in at the moment, if they do. */
interface Behind {
  readonly room: string | undefined;
}
/** Finds what lies behind a channel's door, if that isn't the channel's own room. */
type FindBehind = (db: Database, channel: Row<typeof channels>) => Behind | undefined;
const doors: FindBehind[] = [];

/** For modules whose rooms have a voice channel as their door. */
export const lookBehind = (find: FindBehind): void => void doors.push(find);

export const findBehind: FindBehind = (db, channel) => doors.map(find => find(db, channel)).find(Boolean);

export const admitToVoiceChannel: DecideRoom = (ctx, request) => {
  const { channel, room } = findVoiceChannel(ctx, request);
  // In the channel's own room they would sit alone, unseen by those who meet.
  if (findBehind(ctx.db, channel)) throw new Refusal(403, 'VOICE_MEETING_ROOM', 'People enter this room as a meeting.');
  const maySpeak = may(ctx.db, ctx.me, 'speakInVoice', { community_id: channel.community_id, channel });
  if (!maySpeak || request.intent === 'watch') return { room, sources: [] };
  const sharesScreen = request.intent === 'screen' || request.intent === 'broadcast';
  const screen = sharesScreen ? (['screen_share', 'screen_share_audio'] as const) : [];
  return { room, sources: ['microphone', 'camera', ...screen] };
};

export const voiceOccupancy = fn<CredentialRequest>('voice-occupancy', (ctx, request) => {
  const { channel, room: own } = findVoiceChannel(ctx, request);
  const room = findBehind(ctx.db, channel)?.room ?? own;
  const guests = ctx.mediaServer?.listGuests(room) ?? [];
  const participants = guests.map(({ canPublish: _, ...participant }) => participant);
  return {
    roomName: room,
    participantCount: participants.length,
    participantNames: participants.map(({ name }) => name),
    participants,
  };
});

/**
 * On it members tell each other that somebody came into a room of their community or left. Without it they see that a
 * little later.
 */
export const roomVisits = beyond(topic('voice:community:', (community, who, db) => isMember(db, community, who.uid)));
