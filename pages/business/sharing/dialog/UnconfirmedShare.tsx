import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { unconfirmedShares } from '../shareAttempts.ts';
import { shareTopics } from './shareTopics.ts';
import './UnconfirmedShare.css';

/** How a product was shared, as far as nobody knows whether that arrived. */
export const useUnconfirmedShares = (productId: string) =>
  useStoreValue(useShell().use(unconfirmedShares)).filter(share => share.productId === productId);

interface UnconfirmedShareProps {
  share: ReturnType<typeof useUnconfirmedShares>[number];
  /** It has arrived. */
  onDone(): void;
}

/** Offers to send it once more, just as it was. */
export function UnconfirmedShare({ share: { kind, retry }, onDone }: UnconfirmedShareProps) {
  const { t } = useTranslation('sharing');
  async function send() {
    const answer = await retry();
    if (answer.ok) onDone();
    else pushFailure(answer.error, shareTopics[kind], t(`failed.${kind}`));
  }
  return (
    <Notice
      tone="warning"
      className="business-share-unconfirmed"
      action={{ label: t(`${kind}.again`), name: t(`${kind}.againAria`), onSelect: send }}
    >
      {t(kind === 'message' ? 'message.unconfirmed' : 'posting.SHARE_UNCLEAR')}
    </Notice>
  );
}
