import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { TeamRole } from './teamRoles.ts';
import { useSectionWays } from './useSectionWays.ts';

interface SettingsButtonProps {
  organizationId: string;
  membershipRole: TeamRole;
}

/** The way to the settings of a business, for those who may change them. */
export function SettingsButton({ organizationId, membershipRole }: SettingsButtonProps) {
  const { t } = useTranslation('businessOwner');
  const openSettings = useSectionWays(organizationId, membershipRole)('settings');
  return openSettings && <Button onClick={openSettings}>{t('settings.title')}</Button>;
}
