import { inspectPublicSlug, normalizePublicSlug, PUBLIC_SLUG_MAX_LENGTH } from '#core/identifiers/publicIdentifier.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import type { SlugState } from '../../addresses/usePublicSlugAvailability.ts';
import type { CommunityKind } from '../../records/communityKind.ts';
import type { CommunityJoinPolicy } from '../../records/communityRecord.ts';

export interface CommunityDraft {
  readonly kind: CommunityKind;
  readonly name: string;
  readonly address: string;
  /** From then on the address no longer follows the name. */
  readonly isAddressOwn: boolean;
  readonly description: string;
  readonly logo: File | undefined;
  readonly visibility: 'public' | 'secret';
  readonly joinPolicy: CommunityJoinPolicy;
  readonly publicReadEnabled: boolean;
  readonly templateId: string;
}

export const emptyCommunityDraft: CommunityDraft = {
  kind: 'text',
  name: '',
  address: '',
  isAddressOwn: false,
  description: '',
  logo: undefined,
  visibility: 'public',
  joinPolicy: 'open',
  publicReadEnabled: true,
  templateId: 'custom',
};

/** Only text communities begin with channels, so a template that was chosen before no longer holds. */
export const withKind = (draft: CommunityDraft, kind: CommunityKind): CommunityDraft => ({
  ...draft,
  kind,
  templateId: emptyCommunityDraft.templateId,
});

export const longestName = 80;
export const longestCommunityDescription = 500;

export const withName = (draft: CommunityDraft, name: string): CommunityDraft => ({
  ...draft,
  name,
  ...(!draft.isAddressOwn && { address: suggestCommunitySlug(name) }),
});

/** Nothing for a name that makes no address, such as one of two letters: a community can do without. */
function suggestCommunitySlug(name: string): string {
  const slug = normalizePublicSlug(name).slice(0, PUBLIC_SLUG_MAX_LENGTH).replace(/-$/, '');
  return inspectPublicSlug(slug, 'COMMUNITY_SLUG').valid ? slug : '';
}

type Fault =
  { namespace: 'community'; key: MessageKey<'community'> } | { namespace: 'common'; key: MessageKey<'common'> };

const addressFaults = {
  INVALID: 'address.invalid',
  RESERVED: 'address.reserved',
  TAKEN: 'address.taken',
  CHECKING: 'address.checking',
  RATE_LIMITED: 'address.checking',
  UNKNOWN: 'socialError.temporary',
} as const;

/** Why the person can't go on with this name and address. */
export function validateCommunityIdentity(draft: CommunityDraft, address: SlugState): Fault | undefined {
  const name = draft.name.trim();
  if (!name) return { namespace: 'community', key: 'wizard.nameRequired' };
  if (name.length > longestName) return { namespace: 'community', key: 'wizard.nameTooLong' };
  if (draft.description.trim().length > longestCommunityDescription) {
    return { namespace: 'community', key: 'wizard.descriptionTooLong' };
  }
  if (!draft.address.trim() || address === 'AVAILABLE') return undefined;
  return { namespace: 'common', key: addressFaults[address] };
}
