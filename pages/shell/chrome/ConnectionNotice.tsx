import { useState } from 'react';
import { type NetworkStatusSnapshot, networkStatusService } from '#core/network/networkStatusService.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Popover } from '#ui/layers/Popover.tsx';
import './ConnectionNotice.css';

/** Messages wait for the network alone: what a silent backend doesn't take has to be sent again. */
const troubles = {
  online: null,
  checking: 'reconnecting',
  offline: 'offline',
  backend_unreachable: 'unreachable',
  degraded: 'limited',
} as const satisfies Record<NetworkStatusSnapshot['state'], string | null>;

/** In safe mode live news rest, and its own banner says so. */
function findTrouble({ state }: NetworkStatusSnapshot) {
  const trouble = troubles[state];
  return trouble === 'limited' && safeModeService.getStartupState().active ? null : trouble;
}

const tryAgain = () => void networkStatusService.checkBackendHealth(undefined, true);

/**
 * Marks that something is wrong with the connection; the word for it stands beside the person's own picture. Whoever
 * looks closer reads what it means for them, and tries it again.
 */
export function ConnectionNotice() {
  const { t } = useTranslation('common');
  const trouble = useStoreValue(networkStatusService, findTrouble);
  const [isDismissed, setDismissed] = useState(false);
  const [anchor, setAnchor] = useState<Element | null>(null);
  if (!trouble && isDismissed) setDismissed(false);
  const texts = {
    reconnecting: t('status.reconnecting'),
    offline: t('preview.connectionOffline'),
    unreachable: t('socialError.network'),
    limited: t('preview.connectionLimited'),
  };
  const text = trouble && !isDismissed && texts[trouble];
  return (
    <>
      {/* Always there: screen readers leave out a status that comes together with its words. */}
      <span role="status" className="shell-connection-heard">
        <Heard>{text}</Heard>
      </span>
      {text && (
        <div className="shell-connection titlebar-connection-notice" data-connection-notice={trouble}>
          <IconButton
            icon={trouble === 'limited' ? 'warning' : 'wifiOff'}
            label={text}
            aria-haspopup="dialog"
            onClick={({ currentTarget }) => {
              setAnchor(anchor ? null : currentTarget);
              if (!anchor) tryAgain();
            }}
          />
          <IconButton
            icon="close"
            size="s"
            className="titlebar-connection-notice__dismiss"
            label={t('action.dismiss')}
            onClick={() => setDismissed(true)}
          />
          <Popover anchor={anchor} onClose={() => setAnchor(null)} label={text} className="shell-connection-panel">
            <p>{text}</p>
            <Button size="s" icon="refresh" onClick={tryAgain}>
              {t('action.retry')}
            </Button>
          </Popover>
        </div>
      )}
    </>
  );
}
