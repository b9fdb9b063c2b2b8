import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { plainName } from '#core/values/plainName.ts';

export type ProfileMediaKind = 'avatar' | 'cover';

/** Somebody's picture or cover, as the signed-in person may see it. */
export interface ProfileMediaSlot {
  /** The signed-in person may not see it, wherever else its address is known. */
  readonly isHidden: boolean;
  readonly path: string | null;
  readonly thumbnailPath: string | null;
  /** Rises with every change, also with a removal. */
  readonly version: number;
  readonly contentHash: string | null;
  readonly updatedAt: string | null;
  /** These hold for an hour. */
  readonly url: string | null;
  readonly thumbnailUrl: string | null;
}

const VERIFICATION_KIND_PRECEDENCE = ['zuvan_staff', 'official_community', 'verified_bot', 'verified_user'] as const;
export type VerificationType = (typeof VERIFICATION_KIND_PRECEDENCE)[number];

/** Whether the platform has verified somebody or something, and as what. */
interface VerificationState {
  readonly status: 'approved' | 'pending' | 'rejected' | 'revoked' | 'none';
  readonly type?: VerificationType | undefined;
  readonly approvedAt?: string | undefined;
}

export interface ProfileMediaRecord {
  readonly userId: string;
  /** False when both pictures are hidden. */
  readonly canView: boolean;
  readonly displayName: string | null;
  readonly username: string | null;
  readonly verification: VerificationState;
  readonly avatar: ProfileMediaSlot;
  readonly cover: ProfileMediaSlot;
  readonly updatedAt: string | null;
}

/** `idle` until somebody looks. What was known stays while newer is asked for, and when asking fails. */
export interface ProfileMediaSnapshot {
  readonly state: 'idle' | 'loading' | 'ready' | 'error';
  readonly record: ProfileMediaRecord | null;
}

const text = (value: unknown) => (typeof value === 'string' && value ? value : null);

/** The answer of the backend, before its files have addresses. */
export function toMediaRecord(userId: string, reply: unknown): ProfileMediaRecord {
  const media = isRecord(reply) ? reply : {};
  const canView = (part: unknown) => (part === undefined ? media.can_view : part) === true;
  const avatar = toSlot(canView(media.can_view_avatar), media.avatar);
  const cover = toSlot(canView(media.can_view_cover), media.cover);
  return {
    userId,
    canView: !avatar.isHidden || !cover.isHidden,
    displayName: typeof media.display_name === 'string' ? plainName(media.display_name) || null : null,
    username: text(media.username),
    verification: toVerification(media.verification),
    avatar,
    cover,
    updatedAt: text(media.updated_at),
  };
}

function toSlot(isVisible: boolean, given: unknown): ProfileMediaSlot {
  const slot = isVisible && isRecord(given) ? given : {};
  const { version } = slot;
  const path = text(slot.path);
  return {
    isHidden: !isVisible,
    path,
    thumbnailPath: text(slot.thumbnail_path),
    version: isCount(version) ? version : 0,
    contentHash: text(slot.content_hash),
    updatedAt: text(slot.updated_at),
    url: path ? null : text(slot.legacy_url),
    thumbnailUrl: null,
  };
}

function toVerification(given: unknown): VerificationState {
  const { status, type: word, approved_at } = isRecord(given) ? given : {};
  const type = VERIFICATION_KIND_PRECEDENCE.find(known => known === word);
  if (status !== 'approved' || !type) return { status: 'none' };
  const approvedAt = text(approved_at);
  return { status, type, ...(approvedAt && { approvedAt }) };
}

/** Copies of the backend's data may lag behind. What is hidden now is hidden, whatever was known before. */
export function isOlder(next: ProfileMediaRecord, known: ProfileMediaRecord): boolean {
  const kinds = (['avatar', 'cover'] as const).filter(kind => !next[kind].isHidden && !known[kind].isHidden);
  if (kinds.some(kind => next[kind].version < known[kind].version)) return true;
  if (kinds.length < 2 || kinds.some(kind => next[kind].version > known[kind].version)) return false;
  return Date.parse(next.updatedAt ?? '') < Date.parse(known.updatedAt ?? '');
}

/** Addresses name the version, so that no cache keeps the picture of one that is gone. */
export function withVersion(url: string, version: number): string {
  const address = URL.parse(url);
  address?.searchParams.set('v', String(version));
  return address?.href ?? url;
}
