import { isSentHere } from '#chat/history/workspaceMessage.ts';
import type { MessageContentProps } from '#chat/list/messageContent.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import { openBusiness } from '../../opening/openBusiness.ts';
import { offeredVariantId } from '../../product/offeredVariantId.ts';
import { isSameShown } from '../../product/shownProduct.ts';
import { SharedProductCard } from '../SharedProductCard.tsx';
import { sharedProducts, type Where } from '../sharedProducts.ts';

/** The product that a message shares. Most share none. */
export function SharedProduct({ message, isDirect }: MessageContentProps) {
  const { find } = useShell().use(sharedProducts);
  const { id, localStatus, body, attachments = [], poll, sharedEvent } = message;
  // Nobody shares a product by writing.
  if (isSentHere(message) || localStatus !== 'sent' || !isUuid(id) || find(id) === null) return null;
  const isEmpty = !(body.trim() || attachments.length || poll || sharedEvent);
  return <Found key={id} messageId={id} where={isDirect ? 'conversation' : 'channel'} isEmpty={isEmpty} />;
}

interface FoundProps {
  messageId: string;
  where: Where;
  /** Then a product is all that it can hold. */
  isEmpty: boolean;
}

function Found({ messageId, where, isEmpty }: FoundProps) {
  const { t } = useTranslation('sharing');
  const shell = useShell();
  const { find, read } = shell.use(sharedProducts);
  const loaded = useFresh(messageId, () => read(where, messageId));
  if (loaded.state === 'failed') return isEmpty && <Unread loaded={loaded} />;
  // What is known already keeps its place while people scroll.
  const shared = loaded.state === 'there' ? loaded.data : find(messageId);
  if (!shared) return null;
  const { product, target, availability } = shared.data;
  if (!product) {
    return (
      <p className="business-shared-gone" role="note">
        <Icon name="package" size="sm" />
        {t(availability === 'revision_changed' ? 'card.changed' : 'card.gone')}
      </p>
    );
  }
  const { variantId, countryCode } = target;
  /** It may have changed since it was drawn, and its page says nothing of what was shared. */
  async function open() {
    const again = await read(where, messageId);
    const now = again.ok && again.data?.data;
    if (!now || !isSameShown(now.target, target) || shell.hasEnded) return false;
    if (!now.product) loaded.reload();
    else {
      const { businessSlug, slug: productSlug } = now.product.identity;
      // When the variant is gone, its page chooses no other.
      void openBusiness(shell, { businessSlug, productSlug, variantId, countryCode });
    }
    return true;
  }
  return (
    <SharedProductCard
      product={product}
      variantId={offeredVariantId(product, variantId)}
      countryCode={countryCode}
      onOpen={open}
    />
  );
}

function Unread({ loaded }: { loaded: Loaded<unknown> }) {
  const { t } = useTranslation('sharing');
  const { t: tCommon } = useTranslation('common');
  useFailure(loaded);
  return (
    <p className="business-shared-gone" role="status">
      {t('card.failed')}
      <Button size="s" kind="quiet" aria-label={t('card.reload')} onClick={loaded.reload}>
        {tCommon('action.retry')}
      </Button>
    </p>
  );
}
