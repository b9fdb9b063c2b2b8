import { fn } from '../../core/module.ts';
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

interface ModerationRequest extends CredentialRequest {
  readonly action?: keyof typeof rights;
  readonly targetParticipantId?: string;
}

/** Ends what somebody does in a room. Nothing keeps them from beginning again; that is what bans are for. */
export const livekitModeration = fn<ModerationRequest>('livekit-moderation', (ctx, request) => {
  const { db, me, mediaServer } = ctx;
  const { action, targetParticipantId: target } = request;
  if (!action || !Object.hasOwn(rights, action) || !target) {
    throw new Refusal(400, 'VALIDATION_ERROR', 'An action and a participant are required.');
  }
  const { channel, room } = findVoiceChannel(ctx, request);
  const { community_id } = channel;
  const isAllowed = rights[action].some(key => may(db, me, key, { community_id, channel }));
  if (!isAllowed || db(communities).get(community_id)?.owner_id === target) {
    throw new Refusal(403, 'VOICE_MODERATION_FORBIDDEN', 'This person may not do that to the other one.');
  }
  if (action === 'mute') mediaServer?.mute(room, target, 'microphone');
  if (action === 'remove') mediaServer?.removeGuest(room, target);
  if (action === 'deny_screen_share') mediaServer?.restrict(room, target, ['microphone', 'camera']);
  return { ok: true };
});
