import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { CreatedChannelWebhook } from '../channelWebhookService.ts';

/** The only place where the token can be copied. */
export function WebhookSecret({ address, token, onDismiss }: CreatedChannelWebhook & { onDismiss(): void }) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  return (
    <section className="communities-webhook-secret" aria-label={t('webhook.credential')}>
      <strong>{t('webhook.credential')}</strong>
      <output>{address}</output>
      <output>{token}</output>
      <small>{t('webhook.tokenRule')}</small>
      <div>
        <Button icon="copy" onClick={() => void copyWithNotice(address, t('webhook.endpointCopied'))}>
          {t('webhook.copyEndpoint')}
        </Button>
        <Button kind="primary" icon="copy" onClick={() => void copyWithNotice(token, t('webhook.tokenCopied'))}>
          {t('webhook.copyToken')}
        </Button>
        <Button kind="quiet" onClick={onDismiss}>
          {tCommon('action.dismiss')}
        </Button>
      </div>
    </section>
  );
}
