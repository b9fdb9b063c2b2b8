import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { ShownAttachment } from './useAttachmentAccess.ts';

interface AttachmentNoticeProps {
  file: ShownAttachment;
  onScanAgain: () => void;
}

/** Stands in place of a picture that can't be shown, or not yet. */
export function AttachmentNotice({ file: { state, hasFailedScan }, onScanAgain }: AttachmentNoticeProps) {
  const { t } = useTranslation('errors');
  const { t: tFeed } = useTranslation('feed');
  if (state === 'renewing') return <div className="chat-gallery-notice" role="status" aria-label={tFeed('loading')} />;
  const isPending = state === 'pending' || state === 'scanning';
  const [title, body] = isPending
    ? [t('attachment.pendingTitle'), t('attachment.pendingBody')]
    : state === 'blocked'
      ? [t('attachment.blockedTitle'), t('attachment.blockedBody')]
      : [tFeed('media.broken'), tFeed('media.brokenBody')];
  return (
    <div className="chat-gallery-notice">
      <Icon name={state === 'blocked' ? 'shield' : 'image'} />
      <strong>{title}</strong>
      <span>{body}</span>
      {isPending && (
        <Button size="s" busy={state === 'scanning'} onClick={onScanAgain}>
          {t(state === 'scanning' ? 'attachment.retrying' : 'attachment.retry')}
        </Button>
      )}
      {hasFailedScan && <span role="alert">{t('attachment.retryFailed')}</span>}
    </div>
  );
}
