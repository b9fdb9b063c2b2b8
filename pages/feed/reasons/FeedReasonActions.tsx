import { useState } from 'react';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { FeedReason } from './feedReasons.ts';
import { tellNotInterested } from './tellNotInterested.ts';
import './FeedReasonActions.css';

interface FeedReasonActionsProps {
  id: string;
  topic: string;
  reason: FeedReason;
  /** Takes it out of sight. */
  onHide(): void;
}

/** Says why something is shown, and lets people say that they don't care for it. Its operators switch on both. */
export function FeedReasonActions({ id, topic, reason, onHide }: FeedReasonActionsProps) {
  const { t } = useTranslation('feed');
  const shell = useShell();
  const [isExplained, setExplained] = useState(false);
  const canExplain = useStoreValue(featureFlagService, () => featureFlagService.isEnabled('feed_explainability'));
  const canRefuse = useStoreValue(featureFlagService, () => featureFlagService.isEnabled('feed_preferences_v2'));
  if (!canExplain && !canRefuse) return null;

  function refuse() {
    void tellNotInterested(shell, id, topic);
    onHide();
  }
  return (
    <p className="feed-reasons">
      {canExplain && (
        <button type="button" aria-live="polite" onClick={() => setExplained(true)}>
          {t(isExplained ? `reason.${reason}` : 'reason.why')}
        </button>
      )}
      {canRefuse && (
        <button type="button" onClick={refuse}>
          {t('reason.notInterested')}
        </button>
      )}
    </p>
  );
}
