import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { FirstAction } from '#shell/navigation/navigationServices.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { listFirstLaunchActions } from '../listFirstLaunchActions.ts';
import { useNextGate } from '../useNextGate.ts';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import './ReadyView.css';

const icons: Readonly<Record<FirstAction, IconName>> = {
  feed: 'home',
  messages: 'chatCircle',
  communities: 'usersThree',
  'create-community': 'sparkle',
  'add-friend': 'userPlus',
};

/** Whoever is signed in already goes straight to where they want to be. */
export function ReadyView({ onFinish }: { onFinish(action: FirstAction): void }) {
  const { t } = useTranslation('firstLaunch');
  const { purposeIds } = useFirstLaunchSetup().setup;
  if (useNextGate() !== 'workspace') return null;
  return (
    <section className="account-ready-actions">
      <h2>{t('ready.firstActions')}</h2>
      {listFirstLaunchActions(purposeIds).map(action => (
        <Button key={action} kind="quiet" icon={icons[action]} onClick={() => onFinish(action)}>
          {t(`ready.action.${action}`)}
        </Button>
      ))}
    </section>
  );
}
