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

export interface PublicAddresses {
  /** An address is unreachable while nobody can be asked about it. Former ones lead on. */
  resolve(address: PublicAddressNames): Promise<PublicAddressTarget | { status: 'unknown' | 'unreachable' }>;
}
