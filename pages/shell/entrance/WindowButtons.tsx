import { useEffect, useState } from 'react';
import type { WindowAction } from '#contract/exchanges/windowExchanges.ts';
import { useTranslationWithFallbackLocale } from '#i18n/translation/useTranslation.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { windowControls } from './windowControls.ts';
import './WindowButtons.css';

const drawings = {
  minimize: 'M0 5.5h10',
  maximize: 'M1.5.5h7a1 1 0 0 1 1 1v7a1 1 0 0 1-1 1h-7a1 1 0 0 1-1-1v-7a1 1 0 0 1 1-1z',
  restore:
    'M2.5 2.5v-1a1 1 0 0 1 1-1h5a1 1 0 0 1 1 1v5a1 1 0 0 1-1 1h-1m-6-5h5a1 1 0 0 1 1 1v5a1 1 0 0 1-1 1h-5a1 1 0 0 1-1-1v-5a1 1 0 0 1 1-1z',
  close: 'M.5.5l9 9m0-9l-9 9',
};

/** Minimize, maximize and close, for a window whose frame the page draws. Nothing in a browser. */
export function WindowButtons() {
  const { t } = useTranslationWithFallbackLocale('common');
  const [isMaximized, setMaximized] = useState(false);
  const [isRunning, setRunning] = useState(false);
  const [outcome, setOutcome] = useState('');
  useEffect(() => windowControls.followMaximized(setMaximized), []);
  if (!windowControls.areNeeded()) return null;

  async function run(action: WindowAction) {
    setRunning(true);
    setOutcome('');
    const answer = await windowControls.run(action);
    if (answer === null) {
      setOutcome(t('chrome.controlsFailed'));
    } else if (action === 'maximize') {
      setMaximized(answer);
      setOutcome(t(answer ? 'chrome.maximized' : 'chrome.restored'));
    }
    setRunning(false);
  }

  const button = (action: WindowAction, label: string, drawing: string) => (
    <button type="button" aria-label={label} disabled={isRunning} onClick={() => run(action)}>
      <svg viewBox="0 0 10 10" aria-hidden="true">
        <path d={drawing} />
      </svg>
    </button>
  );
  return (
    <div className="shell-window-buttons" data-beyond-layers>
      {button('minimize', t('chrome.minimize'), drawings.minimize)}
      {isMaximized
        ? button('maximize', t('chrome.restore'), drawings.restore)
        : button('maximize', t('chrome.maximize'), drawings.maximize)}
      {button('close', t('chrome.close'), drawings.close)}
      <span role="status">
        <Heard>{outcome}</Heard>
      </span>
    </div>
  );
}
