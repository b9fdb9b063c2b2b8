import { createHmac, timingSafeEqual } from 'node:crypto';
import { TrackSource } from '@livekit/protocol';

/** Tokens name what may be sent, clients number it. */
export const sourceNumbers = {
  microphone: TrackSource.MICROPHONE,
  camera: TrackSource.CAMERA,
  screen_share: TrackSource.SCREEN_SHARE,
  screen_share_audio: TrackSource.SCREEN_SHARE_AUDIO,
};
export type MediaSource = keyof typeof sourceNumbers;

/** What a token admits to. The server holds to it, whatever the client believes. */
export interface RoomGrant {
  readonly room: string;
  readonly identity: string;
  readonly name: string;
  /** What may be sent. Nothing when it is empty. */
  readonly sources: readonly MediaSource[];
  /** Those who only watch may not send messages either. */
  readonly canPublishData?: boolean;
}

export interface TokenClaims {
  readonly sub: string;
  readonly name: string;
  readonly nbf: number;
  readonly exp: number;
  readonly video: {
    readonly roomJoin: true;
    readonly room: string;
    readonly canPublish: boolean;
    readonly canSubscribe: true;
    readonly canPublishData: boolean;
    readonly canPublishSources: readonly MediaSource[];
  };
}

const sign = (text: string, secret: string) => createHmac('sha256', secret).update(text).digest();
const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

export interface IssuedToken {
  readonly token: string;
  readonly expiresAt: string;
}

export function issueToken(grant: RoomGrant, secret: string, seconds: number): IssuedToken {
  const { room, identity, name, sources, canPublishData = true } = grant;
  const now = Math.floor(Date.now() / 1000);
  const canPublish = sources.length > 0;
  const exp = now + seconds;
  const claims: TokenClaims = {
    sub: identity,
    name,
    // A computer's clock may be a little slow.
    nbf: now - 5,
    exp,
    video: { roomJoin: true, room, canPublish, canSubscribe: true, canPublishData, canPublishSources: sources },
  };
  const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  const token = `${text}.${sign(text, secret).toString('base64url')}`;
  return { token, expiresAt: new Date(exp * 1000).toISOString() };
}

/** Undefined for what is forged, damaged or out of date. */
export function readToken(token: string, secret: string): TokenClaims | undefined {
  const [head = '', body = '', signature = ''] = token.split('.');
  const given = Buffer.from(signature, 'base64url');
  const own = sign(`${head}.${body}`, secret);
  if (given.length !== own.length || !timingSafeEqual(given, own)) return;
  const claims: TokenClaims = JSON.parse(Buffer.from(body, 'base64url').toString());
  const now = Date.now() / 1000;
  return claims.exp > now && claims.nbf <= now ? claims : undefined;
}
