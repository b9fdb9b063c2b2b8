import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { BadgeKind, ProfileBadgeSet } from './badgeSet.ts';
import { badgeText } from './badgeText.ts';
import { Medal } from './Medal.tsx';
import './BadgeShelf.css';

interface BadgeShelfProps {
  badges: ProfileBadgeSet;
  onChanged(badges: ProfileBadgeSet): void;
}

/** All of somebody's badges. Those who have none yet see what they could earn. */
export function BadgeShelf({ badges, onChanged }: BadgeShelfProps) {
  const { t, locale } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { dialogs } = useShell();
  const { own, badges: earned, available } = badges;
  if (!earned.length) return own && available.length ? <BadgesToEarn kinds={available} /> : null;
  const edit = () =>
    dialogs.open(async () => (await import('./editing/BadgesDialog.tsx')).BadgesDialog, {
      first: badges,
      onChange: onChanged,
    });
  return (
    <section>
      <header>
        <h2>
          {t('badges.title')} <small>{earned.length}</small>
        </h2>
        {own && (
          <Button kind="quiet" size="s" aria-label={t('badges.edit')} onClick={edit}>
            {tCommon('action.edit')}
          </Button>
        )}
      </header>
      <ul className="people-shelf">
        {earned.map(({ id, visible, catalog }) => (
          <li key={id} data-hidden={!visible} data-tooltip={badgeText(catalog.description_i18n, locale)}>
            <Medal kind={catalog} size={56} isNamed />
            {badgeText(catalog.name_i18n, locale)}
          </li>
        ))}
      </ul>
    </section>
  );
}

export function BadgesToEarn({ kinds }: { kinds: readonly BadgeKind[] }) {
  const { t, locale } = useTranslation('profile');
  return (
    <section>
      <h2>{t('badges.toEarn')}</h2>
      <ul className="people-goals">
        {kinds.map(kind => (
          <li key={kind.badge_code}>
            <Medal kind={kind} size={40} isOpen isNamed />
            <span>
              <b>{badgeText(kind.name_i18n, locale)}</b>
              <small>{badgeText(kind.earn_i18n, locale)}</small>
            </span>
          </li>
        ))}
      </ul>
    </section>
  );
}
