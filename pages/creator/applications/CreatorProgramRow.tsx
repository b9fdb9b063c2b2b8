import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { nameStatus } from '../programme/nameStatus.ts';
import { publisherProgramService } from '../programme/publisherProgramService.ts';
import { useApplicationNews } from '../programme/useApplicationNews.ts';

/** How the latest application stands, and the way to where people apply. */
export function CreatorProgramRow() {
  const { t } = useSettingsTranslation();
  const { t: tCreator } = useTranslation('publisher');
  const { navigation, userId } = useShell();
  const applications = useLoaded(userId, publisherProgramService.listOwnApplications);
  useReloadAfter(useApplicationNews('creator'), applications.reload);
  const latest = applications.state === 'there' ? applications.data[0] : undefined;
  const isNew = applications.state === 'there' && !latest;
  const status = latest ? nameStatus(latest.status) : applications.state === 'waiting' ? 'loading' : 'unknown';
  return (
    <SettingRow
      label={t('applications.creator')}
      hint={isNew ? `${t('applications.none')} · ${tCreator('apply.lede')}` : t(`applications.${status}`)}
      control={
        <Button
          onClick={() => void navigation.open(latest?.status === 'approved' ? 'creatorStudio' : 'publisherApplication')}
        >
          {t(latest ? 'applications.view' : 'applications.open')}
        </Button>
      }
    />
  );
}
