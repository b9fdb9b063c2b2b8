import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';

const titles = {
  messages: 'recovery.messagesRest',
  members: 'recovery.membersRest',
  feed: 'recovery.feedRests',
} as const;

/** Stands in place of what safe mode doesn't load, so that nobody takes it for lost. */
export function RestingInSafeMode({ what }: { what: keyof typeof titles }) {
  const { t } = useTranslation('errors');
  return (
    <EmptyRoom
      scene="lighthouse"
      title={t(titles[what])}
      text={t('recovery.restHint')}
      verb={t('desktop.restartNormally')}
      onAct={safeModeService.restartNormally}
      small={what === 'members'}
    />
  );
}
