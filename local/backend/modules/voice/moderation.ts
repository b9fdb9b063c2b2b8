import { beyond } from '../../core/beyond.ts';
import { type Ctx, fn } from '../../core/module.ts';
import { Refusal } from '../../core/schema.ts';
import { communities, may } from '../communities/communities.ts';
import type { PermissionKey } from '../communities/permissions.ts';
import type { CredentialRequest } from './credentials.ts';
import { findVoiceChannel } from './voiceChannels.ts';

const rights = {
  mute: ['muteMembers', 'manageVoiceRoom'],
  remove: ['removeFromVoice', 'manageVoiceRoom'],
  deny_screen_share: ['manageVoiceRoom'],
} as const satisfies Record<string, readonly PermissionKey[]>;

export interface ModerationRequest extends CredentialRequest {
  readonly scope?: string;
  readonly action?: keyof typeof rights;
  readonly targetParticipantId?: string;
}

/** The room that somebody looks after, and whom in it they mean; or a refusal. */
export type DecideModeration = (ctx: Ctx, request: ModerationRequest) => { room: string; target: string };

const scopes = new Map<string, DecideModeration>();

/** For modules with rooms of their own. */
export const moderateRooms = (scope: string, decide: DecideModeration): void => void scopes.set(scope, decide);

const decideInCommunity: DecideModeration = (ctx, request) => {
  const { db, me } = ctx;
  const { action, targetParticipantId: target } = request;
  const { channel, room } = findVoiceChannel(ctx, request);
  const { community_id } = channel;
  const isAllowed = rights[action!].some(key => may(db, me, key, { community_id, channel }));
  if (!isAllowed || db(communities).get(community_id)?.owner_id === target) {
    throw new Refusal(403, 'VOICE_MODERATION_FORBIDDEN', 'This person may not do that to the other one.');
  }
  return { room, target: target! };
};

/**
 * Ends what somebody does in a room. Nothing keeps them from beginning again; that is what bans are for.
 * Without it nobody can be silenced in a voice room or a meeting, or sent out of one.
 */
export const livekitModeration = beyond(
  fn<ModerationRequest>('livekit-moderation', (ctx, request) => {
    const { action, targetParticipantId } = request;
    if (!action || !Object.hasOwn(rights, action) || !targetParticipantId) {
      throw new Refusal(400, 'VALIDATION_ERROR', 'An action and a participant are required.');
    }
    const { room, target } = (scopes.get(request.scope ?? '') ?? decideInCommunity)(ctx, request);
    const { mediaServer } = ctx;
    if (action === 'mute') mediaServer?.mute(room, target, 'microphone');
    if (action === 'remove') mediaServer?.removeGuest(room, target);
    if (action === 'deny_screen_share') mediaServer?.restrict(room, target, ['microphone', 'camera']);
    return { ok: true };
  }),
);
