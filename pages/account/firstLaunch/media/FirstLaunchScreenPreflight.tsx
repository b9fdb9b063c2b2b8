/*
 * Lets people try sharing a screen before they need it. The button starts or stops screenCheck,
 * which may offer sources to choose from; the chosen one is then captured and shown by MediaView,
 * which confirms whether a picture came. This component keeps no state itself and turns status,
 * error and result into words and a tone.
 */
import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SourceGrid } from '#voice/sharing/SourceGrid.tsx';
import { MediaSection } from './MediaSection.tsx';
import { screenCheck } from './screenCheck.ts';

/**
 * Each status needs an entry, because the one found goes straight to t().
 */
const states = {
  'not-tested': 'screen.notTested',
  checking: 'screen.checking',
  'picker-ready': 'screen.pickerReady',
  'source-selected': 'screen.sourceSelected',
  'capture-ready': 'screen.captureReady',
  stopped: 'screen.stopped',
  'permission-blocked': 'screen.permissionBlocked',
  unavailable: 'screen.unavailable',
  error: 'screen.error',
} as const;
const faults = {
  SCREEN_CAPTURE_PERMISSION_DENIED: 'screen.error.permission',
  SCREEN_CAPTURE_NO_SOURCES: 'screen.error.noSources',
  SCREEN_CAPTURE_UNAVAILABLE: 'screen.error.unavailable',
  SCREEN_CAPTURE_FAILED: 'screen.error.unknown',
} as const;

export function FirstLaunchScreenPreflight() {
  const { t } = useTranslation('firstLaunch');
  const { status, sources, chosenId, error, result } = useStoreValue(screenCheck);
  // Once a source is picked the capture is still on its way, so 'source-selected' counts as busy
  // along with 'checking'.
  const isBusy = status === 'checking' || status === 'source-selected';
  const isShown = status === 'capture-ready';
  // The effect does nothing on mount: it returns leave, which React then runs as the cleanup on
  // unmount.
  useEffect(() => screenCheck.leave, []);

  const isDenied = error === 'SCREEN_CAPTURE_PERMISSION_DENIED';
  // A passed check stays done after it is stopped: 'stopped' with 'passed' shows
  // 'screen.captureReady' in the success tone, while 'stopped' without it shows 'screen.stopped'.
  // A skip goes before both in the words.
  const isDone = isShown || (status === 'stopped' && result === 'passed');
  return (
    <MediaSection
      title={t('screen.title')}
      hint={t('screen.body')}
      state={t(result === 'skipped' ? 'state.skipped' : isDone ? 'screen.captureReady' : states[status])}
      tone={isDone ? 'success' : error ? 'danger' : 'neutral'}
      fault={error && [t(faults[error]), isDenied && t('screen.guidance')].filter(Boolean).join(' ')}
    >
      <div className="account-media-buttons">
        <Button busy={isBusy} onClick={() => (isShown ? screenCheck.stop() : void screenCheck.test())}>
          {t(isShown ? 'screen.stop' : 'screen.test')}
        </Button>
        <Button kind="quiet" size="s" onClick={screenCheck.skip}>
          {t('screen.skip')}
        </Button>
      </div>
      {sources.length > 0 && (
        // biome-ignore lint/a11y/useSemanticElements: screens and windows have fieldsets of their own
        <div role="group" aria-label={t('screen.choose')}>
          <SourceGrid sources={sources} chosenId={chosenId} onChoose={id => void screenCheck.choose(id)} />
        </div>
      )}
    </MediaSection>
  );
}
