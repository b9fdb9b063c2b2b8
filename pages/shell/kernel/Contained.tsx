import { Component, type ErrorInfo, type ReactNode } from 'react';
import { loggingService } from '#core/logging/loggingService.ts';
import { UntilBack } from '#core/network/UntilBack.ts';
import { crashReporterService } from '#core/recovery/crashReporterService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

export type BrokenPart = ReactNode | ((retry: () => void) => ReactNode);

interface ContainedProps {
  /** Names the part in the log. */
  part: string;
  /** What stands in its place; a card that offers to try again, unless something else is given. */
  broken?: BrokenPart;
  children: ReactNode;
}

/** Keeps a fault in one part of the window from taking the others with it. */
export class Contained extends Component<ContainedProps, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    const context = { source: this.props.part, ...(componentStack && { componentStack }) };
    loggingService.captureException(error, context);
    crashReporterService.captureException(error, context);
  }

  override render(): ReactNode {
    const { broken = (retry: () => void) => <RetryCard onRetry={retry} />, children } = this.props;
    if (!this.state.isBroken) return children;
    const retry = () => this.setState({ isBroken: false });
    // Mostly it was code that couldn't be had.
    return <UntilBack onBack={retry}>{typeof broken === 'function' ? broken(retry) : broken}</UntilBack>;
  }
}

function RetryCard({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation('common');
  return <ErrorStateCard title={t('status.error')} retryLabel={t('action.tryAgain')} onRetry={onRetry} />;
}
