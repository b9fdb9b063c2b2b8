import { useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { appConfiguration } from '#core/config/appConfiguration.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';

/** Leaves the big window for the small one, where the host offers that. */
export function CompanionSwitch() {
  const { t } = useTranslation('common');
  const [isSwitching, setSwitching] = useState(false);
  const [outcome, setOutcome] = useState('');
  const companion = bridge()?.companion;
  if (!appConfiguration.features.companionMode || !companion?.enterMode) return null;

  async function enter() {
    setSwitching(true);
    setOutcome('');
    try {
      await companion?.enterMode();
      setOutcome(t('chrome.companionOpened'));
    } catch (error) {
      loggingService.logWarn('The host did not enter companion mode.', { error }, 'window');
      setOutcome(t('chrome.companionFailed'));
    }
    setSwitching(false);
  }
  return (
    <>
      <Button
        kind="quiet"
        size="s"
        icon="companion"
        aria-label={t('chrome.companion')}
        data-tooltip={t('chrome.companionHint')}
        disabled={isSwitching}
        onClick={enter}
      >
        Companion
      </Button>
      <span role="status">
        <Heard>{outcome}</Heard>
      </span>
    </>
  );
}
