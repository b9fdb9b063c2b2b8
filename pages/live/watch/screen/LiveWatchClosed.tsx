/*
 * Chooses between two cards for a phase in which there is nothing to watch. Phases with a text of
 * their own get a closed door and a way back, since asking again is not offered there; any other
 * phase gets an error card with a retry.
 */
import { explainCode } from '#i18n/translation/explainCode.ts';
import { RegionalAgeVerificationAction } from '#shell/notices/RegionalAgeVerificationAction.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveWatchPhase } from '../liveWatchModel.ts';

/**
 * Each entry holds a title and a body, where undefined means that the title says enough.
 */
const texts = {
  sign_in: ['watch.signIn', undefined],
  permission_denied: ['watch.permissionDenied', 'watch.permissionDeniedBody'],
  access_removed: ['watch.accessRemoved', 'watch.accessRemovedBody'],
  unavailable: ['watch.unavailable', 'watch.unavailableBody'],
  gone: ['watch.gone', undefined],
} as const;

/**
 * Narrows the phase to the keys of texts, so the lookup after the early return needs no fallback.
 */
const hasText = (phase: LiveWatchPhase): phase is keyof typeof texts => Object.hasOwn(texts, phase);

interface LiveWatchClosedProps {
  phase: LiveWatchPhase;
  errorCode: string | null;
  onRetry(): void;
  onBack(): void;
}

/** Stands in the place of a stream that can't be watched, and says why. */
export function LiveWatchClosed({ phase, errorCode, onRetry, onBack }: LiveWatchClosedProps) {
  const { t, locale } = liveNowText.useTexts();
  // The code's own explanation comes first; without a code, or when the explanation is empty, the
  // general body stands in.
  if (!hasText(phase)) {
    return (
      <ErrorStateCard
        title={t('watch.error')}
        description={(errorCode && explainCode(errorCode, locale)) || t('watch.errorBody')}
        retryLabel={t('error.retry')}
        onRetry={onRetry}
      />
    );
  }
  const [title, body] = texts[phase];
  return (
    <EmptyRoom scene="door" title={t(title)} text={body && t(body)} verb={t('watch.back')} onAct={onBack}>
      {errorCode === 'REGIONAL_SAFETY_DENIED' && <RegionalAgeVerificationAction />}
    </EmptyRoom>
  );
}
