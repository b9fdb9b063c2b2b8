import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { openPublicAddress } from '../navigation/openPublicAddress.ts';
import type { PlaceOf } from '../navigation/places.ts';
import { routeCopy } from './routeCopy.ts';
import './NotFoundScreen.css';

/** For an address that names nothing, or that nobody could be asked about. */
export function NotFoundScreen({ unreachable }: PlaceOf<'notFound'>) {
  const { t, locale } = useTranslation('common');
  const copy = routeCopy(locale);
  const shell = useShell();
  const [isTrying, setTrying] = useState(false);

  async function tryAgain() {
    if (!unreachable) return;
    setTrying(true);
    await openPublicAddress(shell, unreachable);
    setTrying(false);
  }
  if (unreachable) {
    return (
      <Page className="shell-not-found">
        <ErrorStateCard
          icon="wifiOff"
          title={t('status.error')}
          description={t('socialError.network')}
          retryLabel={t('action.retry')}
          actionDisabled={isTrying}
          onRetry={() => void tryAgain()}
        />
      </Page>
    );
  }
  return (
    <Page className="shell-not-found">
      <span aria-hidden="true">404</span>
      <h1>{copy.notFoundTitle}</h1>
      <p>{copy.notFoundBody}</p>
      <div>
        <Button kind="primary" onClick={() => void shell.navigation.open('mentionFeed')}>
          {copy.backHome}
        </Button>
        <Button icon="search" onClick={shell.overlays.openPalette}>
          {copy.openSearch}
        </Button>
      </div>
    </Page>
  );
}
