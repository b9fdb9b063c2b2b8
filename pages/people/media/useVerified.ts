import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { VerifiedKind } from '#ui/people/VerifiedBadge.tsx';
import type { VerificationType } from './mediaRecord.ts';
import { useKnownProfile } from './useProfileMedia.ts';

const kinds: Readonly<Record<VerificationType, VerifiedKind>> = {
  zuvan_staff: 'staff',
  official_community: 'community',
  verified_bot: 'bot',
  verified_user: 'user',
};

/** What the platform vouches for in somebody, for a `VerifiedBadge` beside their face; undefined for most people. */
export function useVerified(userId: string | undefined): { kind: VerifiedKind; label: string } | undefined {
  const { t } = useTranslation('profile');
  const type = useKnownProfile(userId)?.verification.type;
  return type && { kind: kinds[type], label: t(`verifiedAs.${type}`) };
}
