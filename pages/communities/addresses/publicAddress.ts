import type { PublicSlugNamespace } from '#core/identifiers/publicIdentifier.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

export interface PublicAddressNames {
  readonly communitySlug: string;
  readonly eventSlug?: string;
}

export interface PublicAddressTarget {
  readonly status: 'found';
  readonly communityId: string;
  readonly eventId?: string | null | undefined;
  readonly relation: 'member' | 'non-member' | 'pending-request' | 'invited' | 'blocked';
  /** What may be shown to people outside. */
  readonly projection: Readonly<Record<string, unknown>>;
}

export type SlugAvailability = 'AVAILABLE' | 'TAKEN' | 'RESERVED' | 'INVALID' | 'RATE_LIMITED' | 'UNKNOWN';

/** Where a community is found, and when that can be elsewhere. Times are those of the backend's clock. */
export interface CommunityAddress {
  /** Empty while it has none. */
  readonly slug: string;
  /** For its owner alone. */
  readonly canChange: boolean;
  readonly changeAllowed: boolean;
  readonly nextAllowedAt: string | null;
  readonly renamesRemaining: number;
  /** Given up last. It stays the community's for a while and leads there. */
  readonly oldSlug: string | null;
  readonly oldReservedUntil: string | null;
}

/** Where an event is found: inside the address of its community. */
export interface EventAddress {
  readonly url: string;
  readonly slug: string;
  readonly communitySlug: string;
  readonly communityName: string;
  readonly oldSlug: string | null;
  readonly oldReservedUntil: string | null;
}

export interface PublicAddresses {
  /** An address is unreachable while nobody can be asked about it. Former ones lead on. */
  resolve(address: PublicAddressNames): Promise<PublicAddressTarget | { status: 'unknown' | 'unreachable' }>;
  checkAvailability(namespace: PublicSlugNamespace, slug: string): Promise<SlugAvailability>;
  communityAddress(communityId: string): Promise<ServiceResult<CommunityAddress>>;
  eventAddress(eventId: string): Promise<ServiceResult<EventAddress>>;
  changeCommunity(communityId: string, slug: string): Promise<ServiceResult>;
  /** Tells of every change of the community: its address may be among them. */
  subscribe(communityId: string, onChange: () => void): () => void;
}
