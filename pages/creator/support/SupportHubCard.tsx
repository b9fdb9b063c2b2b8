/*
 * Renders a button with a cover, a name and a short text, which opens the project's page through
 * the shell's navigation.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { supportHubText } from './supportHubText.ts';
import './ZerrikSupportHub.css';

/** Leads to the supported project from among the communities that people discover. */
export function SupportHubCard() {
  const { t } = supportHubText.useTexts();
  // The name `supportHub` has to stay the one that support.feature.ts registers, or the card leads
  // nowhere.
  const { navigation } = useShell();
  return (
    <button type="button" className="creator-hub-card" onClick={() => void navigation.open('supportHub')}>
      <PlaceCover seed="zerrik" height="low" />
      <span>
        <strong>ZERRIK</strong>
        <small>{t('lede')}</small>
      </span>
      <Icon name="chevronRight" size={18} />
    </button>
  );
}
