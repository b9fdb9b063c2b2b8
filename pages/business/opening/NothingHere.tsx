import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';

/** Stands where a business or a product would be that nobody can see. */
export function NothingHere() {
  const { t } = useTranslation('navigation');
  const { navigation } = useShell();
  return (
    <EmptyRoom
      scene="telescope"
      title={t('notFound.title')}
      text={t('notFound.body')}
      verb={t('notFound.home')}
      onAct={() => void navigation.open('mentionFeed')}
      kind="primary"
    />
  );
}
