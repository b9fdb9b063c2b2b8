import type { MediaSource } from '../../../sfu/accessToken.ts';
import { type Ctx, fn } from '../../core/module.ts';
import { Refusal } from '../../core/schema.ts';
import { profiles } from '../people/profiles.ts';
import { admitToVoiceChannel } from './voiceChannels.ts';

type Intent = 'voice' | 'screen' | 'broadcast' | 'watch';

export interface CredentialRequest {
  readonly [field: string]: unknown;
  readonly intent?: Intent;
  readonly roomName?: string;
}

/** The room that somebody may enter, and what they may send there. */
export interface RoomPermission {
  readonly room: string;
  readonly sources: readonly MediaSource[];
  /** For somebody who is there a second time: of two with the same the media server keeps only the later one. */
  readonly identity?: string;
}

/** Decides about one kind of room, or refuses. */
export type DecideRoom = (ctx: Ctx, request: CredentialRequest) => RoomPermission;

const kinds = new Map<string, DecideRoom>();

/** For modules with rooms of their own: requests that name this field are about them. */
export const grantRoom = (field: string, decide: DecideRoom): void => void kinds.set(field, decide);

/** Admits to a room of the media server, which holds to what stands in the token. */
export const livekitToken = fn<CredentialRequest>('livekit-token', (ctx, request) => {
  const { db, me, mediaServer } = ctx;
  if (!mediaServer) throw new Refusal(503, 'MEDIA_SERVER_MISSING', 'There is no media server.');
  const [, decide = admitToVoiceChannel] = [...kinds].find(([field]) => field in request) ?? [];
  const { room, sources, identity = me } = decide(ctx, request);
  if (request.roomName !== undefined && request.roomName !== room) {
    throw new Refusal(400, 'VALIDATION_ERROR', 'The room name does not belong to this channel.');
  }
  // The name comes from the profile: nobody can appear as somebody else.
  const name = db(profiles).get(me)?.display_name ?? '';
  const intent = request.intent ?? 'voice';
  const canPublishData = intent !== 'watch';
  return {
    ...mediaServer.issueToken({ room, identity, name, sources, canPublishData }),
    url: mediaServer.url,
    roomName: room,
    identity,
    canPublishAudio: sources.includes('microphone'),
    canPublishVideo: sources.includes('camera'),
    canPublishScreen: sources.includes('screen_share'),
    intent,
  };
});
