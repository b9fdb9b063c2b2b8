import '#i18n/locales/runningEnglish.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Shortcut } from '#settings/shortcuts/Shortcut.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { ownBusinesses } from './ownBusinesses.ts';

/** Leads to the businesses that somebody runs. Who has none can apply for one; the workspace says why nobody knows. */
export function BusinessShortcut() {
  const { t } = useTranslation('businessOwner');
  const { navigation, use } = useShell();
  const hasNone = useStoreValue(
    use(ownBusinesses),
    ({ businesses, invitations }) => businesses?.length === 0 && invitations.length === 0,
  );
  const open = () => (hasNone ? openOutside(accountCenterLinks.businessApply) : navigation.open('businessOwner'));
  return <Shortcut name="business" icon="briefcase" label={t('entry.label')} onOpen={() => void open()} />;
}
