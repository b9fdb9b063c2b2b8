import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { CompanionPage } from '#settings/companion/CompanionPage.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { CompanionFrame } from '../frame/CompanionFrame.tsx';
import './SettingsWindow.css';

/** How small windows behave. It needs nobody to be signed in. */
export function SettingsWindow() {
  const { t } = useTranslation('common');
  return (
    <CompanionFrame title={t('companionSettings.title')}>
      <ScrollArea className="companion-settings">
        <CompanionPage />
      </ScrollArea>
    </CompanionFrame>
  );
}
