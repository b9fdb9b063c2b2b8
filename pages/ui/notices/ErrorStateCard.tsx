import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './ErrorStateCard.css';

interface ErrorStateCardProps {
  title: string;
  description?: string | undefined;
  state?: 'error' | 'empty' | 'offline' | undefined;
  icon?: IconName | undefined;
  /** The button appears only with both a label and an action. */
  retryLabel?: string | undefined;
  onRetry?: (() => void) | undefined;
  actionDisabled?: boolean | undefined;
}

/** Stands in place of content that failed, is empty or can't load offline. */
export function ErrorStateCard({
  title,
  description,
  state = 'error',
  icon = 'info',
  retryLabel,
  onRetry,
  actionDisabled,
}: ErrorStateCardProps) {
  const texts = useUiTexts();
  const connectivity = useAppConnectivity();
  const shownState = state === 'error' && connectivity === 'offline' ? 'offline' : state;
  return (
    <div
      className="ui-state-card error-state-card"
      data-surface-state={shownState}
      role={shownState === 'error' ? 'alert' : 'status'}
    >
      <span className="ui-state-card-mark">
        <Icon name={icon} size={26} />
      </span>
      <strong>{title}</strong>
      {description && <p>{description}</p>}
      {shownState !== state && <p>{texts.offline}</p>}
      {retryLabel && onRetry && (
        <Button
          kind={shownState === 'empty' ? 'primary' : 'default'}
          disabled={actionDisabled || shownState === 'offline'}
          onClick={onRetry}
        >
          {retryLabel}
        </Button>
      )}
    </div>
  );
}

/** The same for any failure that has no words of its own. */
export function ErrorRetryCard({ onRetry }: { onRetry: () => void }) {
  const texts = useUiTexts();
  return <ErrorStateCard title={texts.error} retryLabel={texts.retry} onRetry={onRetry} />;
}
