import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { OwnerSectionProps } from '../ownerSections.ts';
import { ProfileForm } from './ProfileForm.tsx';
import { profileSettings } from './profileSettings.ts';
import './BusinessSettingsTab.css';

const loadCloseDialog = async () => (await import('./CloseBusinessDialog.tsx')).CloseBusinessDialog;

/** What a business says of itself, and its end. */
export function BusinessSettingsTab({ business, role, onWork, onChanged }: OwnerSectionProps) {
  const { t } = useTranslation('businessOwner');
  const { dialogs, navigation } = useShell();
  const { organizationId } = business;
  const loaded = useLoaded(organizationId, () => profileSettings.read(organizationId));
  // What the person may do stands in there too.
  useReloadAfter(role, loaded.reload);
  /** Nobody wants to stand in the settings of their next business. */
  function onClosed() {
    onWork({ dirty: false });
    onChanged();
    void navigation.open('businessOwner');
  }
  return (
    <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={8} />}>
      {profile => (
        <div className="business-owner-settings">
          <ProfileForm
            profile={profile}
            role={role}
            mayChange={profile.canEdit}
            onWork={onWork}
            onOutdated={loaded.reload}
            onSaved={saved => {
              loaded.update(() => saved);
              onChanged();
            }}
          />
          {profile.canClose && (
            <div className="business-owner-end">
              <SettingRow
                label={t('close.title')}
                hint={t('close.summary')}
                control={
                  <Button onClick={() => dialogs.open(loadCloseDialog, { profile, onClosed })}>
                    {t('close.action')}
                  </Button>
                }
              />
            </div>
          )}
        </div>
      )}
    </WhenLoaded>
  );
}
