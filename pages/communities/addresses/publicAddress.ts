import type { HANDLE_AVAILABILITY_STATES, PublicSlugNamespace } from '#core/identifiers/publicIdentifier.ts';
import type { RenameLimits } from '#core/identifiers/renameLimits.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

export interface PublicAddressNames {
  readonly communitySlug: string;
  readonly eventSlug?: string;
}

export interface PublicAddressResolution {
  readonly status: 'found';
  readonly communityId: string;
  readonly eventId?: string | null | undefined;
  readonly relation: 'member' | 'non-member' | 'pending-request' | 'invited' | 'blocked';
  /** What may be shown to people outside. */
  readonly projection: Readonly<Record<string, unknown>>;
}

export type SlugAvailability = (typeof HANDLE_AVAILABILITY_STATES)[number] | 'UNKNOWN';

interface AddressChange extends RenameLimits {
  /** For the community's owner alone. */
  readonly canChange: boolean;
  /** Given up last. */
  readonly oldSlug: string | null;
}

/** Where a community is found. */
export interface CommunityPublicAddress extends AddressChange {
  /** Empty while it has none. */
  readonly slug: string;
}

/** Where an event is found: inside the address of its community. */
export interface EventPublicAddress extends AddressChange {
  readonly url: string;
  readonly slug: string;
  readonly communitySlug: string;
  readonly communityName: string;
}

export interface PublicAddresses {
  /** An address is unreachable while nobody can be asked about it. Former ones lead on. */
  resolve(address: PublicAddressNames): Promise<PublicAddressResolution | { status: 'unknown' | 'unreachable' }>;
  /** Of events, only those of one community need different ones. */
  checkAvailability(
    namespace: PublicSlugNamespace,
    slug: string,
    communityId?: string | undefined,
  ): Promise<SlugAvailability>;
  communityAddress(communityId: string): Promise<ServiceResult<CommunityPublicAddress>>;
  eventAddress(eventId: string): Promise<ServiceResult<EventPublicAddress>>;
  changeCommunity(communityId: string, slug: string): Promise<ServiceResult>;
  changeEvent(eventId: string, slug: string): Promise<ServiceResult>;
  /** Tells of every change of the community and of its events: an address may be among them. */
  subscribe(communityId: string, onChange: () => void): () => void;
}
