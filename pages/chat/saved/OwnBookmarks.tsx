import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';

/** The way from one's profile to what one has saved. */
export function OwnBookmarks() {
  const { t } = useTranslation('navigation');
  const { t: tProfile } = useTranslation('profile');
  const { navigation, features } = useShell();
  if (!features.screenOf('savedMessages')) return null;
  return (
    <section>
      <ListRow
        start={<Icon name="bookmark" size={20} />}
        title={t('nav.bookmarks.label')}
        detail={tProfile('audience.onlyMe')}
        end={<Icon name="caretRight" size={16} />}
        onClick={() => void navigation.open('savedMessages')}
      />
    </section>
  );
}
