import type { ReactNode } from 'react';
import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { StateMark } from './StateMark.tsx';
import './ErrorStateCard.css';

const tones = { error: 'danger', empty: 'accent', offline: 'warning' } as const;

interface ErrorStateCardProps {
  title: string;
  description?: string | undefined;
  /** In place of the general words, when there is no connection. */
  offlineTitle?: string | undefined;
  state?: 'error' | 'empty' | 'offline' | undefined;
  icon?: IconName | undefined;
  /** The button appears only with both a label and an action. */
  retryLabel?: string | undefined;
  /** For those who hear it, where the label alone says too little. */
  retryName?: string | undefined;
  onRetry?: (() => void) | undefined;
  actionDisabled?: boolean | undefined;
  /** What helps better than trying again. */
  children?: ReactNode;
}

/**
 * Stands in place of content that failed, is empty or can't load offline. A failure without a connection has one reason
 * and no button: what views read comes by itself when the connection does.
 */
export function ErrorStateCard({
  title,
  description,
  offlineTitle,
  state = 'error',
  icon = 'info',
  retryLabel,
  retryName,
  onRetry,
  actionDisabled,
  children,
}: ErrorStateCardProps) {
  const texts = useUiTexts();
  const connectivity = useAppConnectivity();
  const isOffline = state === 'offline' || (state === 'error' && connectivity === 'offline');
  return (
    <div
      className="ui-state-card error-state-card"
      data-surface-state={isOffline ? 'offline' : state}
      role={state === 'error' && !isOffline ? 'alert' : 'status'}
    >
      <StateMark icon={isOffline ? 'wifiOff' : icon} tone={tones[isOffline ? 'offline' : state]} />
      <strong>{isOffline ? (offlineTitle ?? texts.offline) : title}</strong>
      {isOffline ? !offlineTitle && <p>{texts.offlineHint}</p> : description && <p>{description}</p>}
      {!isOffline && children}
      {retryLabel && onRetry && !isOffline && (
        <Button
          kind={state === 'empty' ? 'primary' : 'default'}
          aria-label={retryName}
          disabled={actionDisabled}
          onClick={onRetry}
        >
          {retryLabel}
        </Button>
      )}
    </div>
  );
}

interface ErrorRetryCardProps {
  /** What couldn't be done, in place of the general words. */
  title?: string;
  onRetry: () => void;
}

/** The same for what can be tried again, whatever the reason. */
export function ErrorRetryCard({ title, onRetry }: ErrorRetryCardProps) {
  const texts = useUiTexts();
  const isUnreachable = useAppConnectivity() === 'reconnecting';
  return (
    <ErrorStateCard
      title={isUnreachable ? texts.unreachable : (title ?? texts.error)}
      retryLabel={texts.retry}
      onRetry={onRetry}
    />
  );
}
