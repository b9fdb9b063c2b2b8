/*
 * Shows a settings row that opens the developer portal for the community selected in the store.
 * The row appears when the portal is released to this person and they hold at least one of two
 * permissions; otherwise nothing is rendered. Both permissions are worked out here and handed to
 * the dialog as it opens.
 */
import { showsUnreleased } from '#core/config/releaseManifest.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { getCommunityAccess, hasCommunityPermission } from '../rules/communityPermissions.ts';

/**
 * Imported only when the dialog is opened, so the settings don't carry the portal's code with
 * them.
 */
const loadPortal = async () => (await import('./DeveloperPortal.tsx')).DeveloperPortal;

/** Leads those who may connect other services with the community they were in last to the portal about it. */
export function DeveloperPortalRow() {
  const { t } = useSettingsTranslation();
  const { dialogs, userId } = useShell();
  // Unlike most flags this one has to be switched on by somebody.
  const isOpen = useStoreValue(featureFlagService, () => featureFlagService.isEnabled('enableDeveloperPortal'));
  const community = useShellValue(
    shell => shell.use(communityStore).selection,
    ({ community }) => community,
  );
  const access = getCommunityAccess(userId, community);
  // Bots need manageCommunity and webhooks need manageChannels. The portal gets both answers and
  // doesn't ask again.
  const canManageBots = hasCommunityPermission(access, 'manageCommunity');
  const canManageWebhooks = hasCommunityPermission(access, 'manageChannels');
  // Either the flag or the release manifest opens the portal, and one permission is enough. With
  // the flag on and only manageChannels, the row shows and the list of bots says that it isn't
  // permitted.
  if (!(isOpen || showsUnreleased('developerPortal')) || !(canManageBots || canManageWebhooks)) return null;
  const { id: communityId, name } = community;
  return (
    <section>
      <SettingRow
        label={t('developer.title')}
        hint={`${t('developer.beta')} · ${t('developer.hint', { name })}`}
        control={
          <Button onClick={() => dialogs.open(loadPortal, { communityId, name, canManageBots, canManageWebhooks })}>
            {t('applications.open')}
          </Button>
        }
      />
    </section>
  );
}
