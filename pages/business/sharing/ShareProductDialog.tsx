import { useState } from 'react';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type BusinessLinkTarget, buildBusinessLinkPath } from '#shell/links/businessLinkRoutes.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { isUnclear } from '../contract/keepRequestId.ts';
import { offeredVariantId } from '../product/offeredVariantId.ts';
import type { PublishedProduct } from '../product/publishedProduct.ts';
import type { ShownProduct } from '../product/shownProduct.ts';
import { PlacePicker } from './dialog/PlacePicker.tsx';
import { listChannels, listPeople, type SharePlace } from './dialog/sharePlace.ts';
import { SharedProductCard } from './SharedProductCard.tsx';
import { shareAttempts, sharesChanged } from './shareAttempts.ts';

interface ShareProductDialogProps extends DialogProps {
  product: PublishedProduct;
  /** With the variant that the person sees. */
  target: BusinessLinkTarget;
  /** The business has changed the product since. */
  onOutdated(): void;
}

type Way = 'link' | 'message' | 'community';

const longestNote = 4_000;
const outdated = ['PRODUCT_UNAVAILABLE', 'REVISION_CONFLICT', 'VARIANT_UNAVAILABLE'];
const unclear = failure('SHARE_UNCLEAR', 'Nobody knows whether a product was shared.');

/** Gives a product to others: as a link, to somebody, or into a channel. */
export function ShareProductDialog({ product, target, onOutdated, onClose }: ShareProductDialogProps) {
  const { t } = useTranslation('sharing');
  const { t: tCommon } = useTranslation('common');
  const { t: tProducts } = useTranslation('products');
  const shell = useShell();
  const [way, setWay] = useState<Way>('link');
  const [place, setPlace] = useState<SharePlace>();
  const [note, setNote] = useState('');
  /** Until it is known what became of the last attempt, only the very same goes again. */
  const [isLocked, setLocked] = useState(false);

  const { identity, revision } = product;
  const variantId = offeredVariantId(product, target.variantId?.toLowerCase() ?? null);
  const { countryCode } = target;
  const link = serviceWebOrigin + buildBusinessLinkPath({ ...target, variantId: target.variantId && variantId });
  const shared: ShownProduct = {
    schemaVersion: 1,
    kind: 'product',
    productId: identity.productId,
    revisionId: revision.id,
    variantId,
    countryCode,
  };

  async function copy(): Promise<ServiceResult> {
    const answer = await clipboardService.copyText(link);
    if (!answer.ok) return failure('LINK_NOT_COPIED', 'The link to a product could not be copied.');
    pushToast(t('link.copied'), 'success');
    return answer;
  }
  async function send(to: SharePlace, kind: 'message' | 'community'): Promise<ServiceResult> {
    // In lists of messages it is known by its words.
    const words = note.trim() || identity.name;
    const answer = await shell.use(shareAttempts)(JSON.stringify([shared, to.id, words]), requestId =>
      to.send({ target: shared, note: words, requestId }),
    );
    setLocked(isUnclear(answer));
    if (!answer.ok && outdated.includes(answer.error.code)) onOutdated();
    if (!answer.ok) return isUnclear(answer) ? unclear : answer;
    pushToast(t(`outcome.${kind}.${answer.data}`), 'success');
    if (kind === 'community') shell.use(sharesChanged).update(count => count + 1);
    return answer;
  }
  return (
    <FormDialog
      size="s"
      title={tProducts('share.title')}
      topic="sharing"
      verb={way === 'link' ? tCommon('address.copy') : t(isLocked ? 'again' : 'send')}
      icon={way === 'link' ? 'copy' : 'send'}
      isComplete={way === 'link' || place !== undefined}
      onSubmit={async () => (way === 'link' ? copy() : place && send(place, way))}
      onClose={onClose}
    >
      <SharedProductCard product={product} variantId={variantId} countryCode={countryCode} />
      <Segmented
        fill
        label={t('way.aria')}
        options={[
          { value: 'link', label: t('way.link') },
          { value: 'message', label: t('way.message') },
          { value: 'community', label: t('way.community') },
        ]}
        value={way}
        disabled={isLocked}
        onChange={next => {
          setWay(next);
          setPlace(undefined);
        }}
      />
      {way === 'link' ? (
        <Field label={t('link.label')}>
          <TextInput
            readOnly
            value={link}
            onChange={() => {}}
            onFocus={({ currentTarget }) => currentTarget.select()}
          />
        </Field>
      ) : (
        <>
          <PlacePicker
            key={way}
            way={way}
            list={way === 'message' ? listPeople(shell) : listChannels(shared)}
            chosenId={place?.id}
            disabled={isLocked}
            onChoose={setPlace}
          />
          <Field label={t('note')}>
            <TextArea value={note} maxLength={longestNote} disabled={isLocked} onChange={setNote} />
          </Field>
        </>
      )}
    </FormDialog>
  );
}
