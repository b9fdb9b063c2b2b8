import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { useShell } from '../kernel/ShellProvider.tsx';
import { openDeepLink } from '../navigation/followLink.ts';
import type { PlaceOf } from '../navigation/places.ts';
import './NotFoundRouteSurface.css';

/** For an address that names nothing, or that nobody could be asked about. */
export function NotFoundRouteSurface({ unreachable }: PlaceOf<'notFound'>) {
  const { t } = useTranslation('navigation');
  const shell = useShell();
  if (unreachable) return <UnreachableAddress link={unreachable} />;
  return (
    <Page ref={takeLostFocus} tabIndex={-1} className="shell-not-found">
      <span aria-hidden="true">404</span>
      <h1>{t('notFound.title')}</h1>
      <p>{t('notFound.body')}</p>
      <div>
        <Button kind="primary" onClick={() => void shell.navigation.open('mentionFeed')}>
          {t('notFound.home')}
        </Button>
        <Button icon="search" onClick={shell.overlays.openPalette}>
          {t('notFound.search')}
        </Button>
      </div>
    </Page>
  );
}

/** Tries again by itself as soon as the connection is back. */
function UnreachableAddress({ link }: { link: NonNullable<PlaceOf<'notFound'>['unreachable']> }) {
  const { t } = useTranslation('common');
  const shell = useShell();
  const [isTrying, setTrying] = useState(false);
  const isConnected = useAppConnectivity() === 'online';
  const wasConnected = useRef(isConnected);

  async function tryAgain() {
    setTrying(true);
    await openDeepLink(shell, link);
    setTrying(false);
  }
  const recover = useEffectEvent(tryAgain);
  useEffect(() => {
    if (isConnected && !wasConnected.current) void recover();
    wasConnected.current = isConnected;
  }, [isConnected]);
  // The regular checks may not have noticed yet that the connection is gone, nor then that it is back.
  useEffect(() => void networkStatusService.checkBackendHealth(undefined, true), []);
  return (
    <Page ref={takeLostFocus} tabIndex={-1} className="shell-not-found">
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
