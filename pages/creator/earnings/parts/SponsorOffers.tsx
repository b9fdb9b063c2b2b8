import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { SponsorOffer } from '../earningRecords.ts';
import { earningsService, type SponsorAnswer } from '../earningsService.ts';
import { earningsText } from '../earningsText.ts';

/** Businesses that would like a stream about them. Nothing for those whom nobody has asked. */
export function SponsorOffers({ ids }: { ids: readonly string[] }) {
  const { t } = earningsText.useTexts();
  if (!ids.length) return null;
  return (
    <section aria-label={t('sponsor')}>
      <GroupHeading hint={t('sponsor.hint')}>{t('sponsor')}</GroupHeading>
      {ids.map(id => (
        <Offer key={id} id={id} />
      ))}
    </section>
  );
}

function Offer({ id }: { id: string }) {
  const shell = useShell();
  const offer = useLoaded(id, () => earningsService.readOffer(id));

  const { t } = earningsText.useTexts();
  async function answer(what: SponsorAnswer, business: string) {
    const question = { title: t(`sponsor.${what}.ask`, { business }), body: t(`sponsor.${what}.hint`, { business }) };
    if (!(await askToConfirm(shell, { ...question, verb: t(`sponsor.${what}`) }))) return;
    const answered = await earningsService.answerOffer(id, what);
    if (!answered.ok) pushFailure(answered.error);
    offer.reload();
  }
  return (
    <WhenLoaded loaded={offer} skeleton={<Skeleton rows={2} />}>
      {data => <OfferCard offer={data} onAnswer={what => void answer(what, data.businessName)} />}
    </WhenLoaded>
  );
}

function OfferCard({ offer, onAnswer }: { offer: SponsorOffer; onAnswer(what: SponsorAnswer): void }) {
  const { t } = earningsText.useTexts();
  const { agreementStatus, reasons, businessName, subject } = offer;
  const isOpen = agreementStatus === 'CREATOR_REVIEW' || reasons.includes('CREATOR_ACCEPTANCE_REQUIRED');
  const isPromised = !reasons.includes('DISCLOSURE_REQUIRED');
  const state = agreementStatus === 'DECLINED' ? 'declined' : isPromised ? 'agreed' : 'promise';
  return (
    <article className="creator-offer">
      <div>
        <strong>{businessName}</strong>
        <p>{subject}</p>
        {!isOpen && <small>{t(`sponsor.${state}`)}</small>}
      </div>
      {isOpen && (
        <>
          <Button onClick={() => onAnswer('decline')}>{t('sponsor.decline')}</Button>
          <Button kind="primary" onClick={() => onAnswer('accept')}>
            {t('sponsor.accept')}
          </Button>
        </>
      )}
      {!isOpen && state === 'promise' && (
        <Button kind="primary" onClick={() => onAnswer('confirm_disclosure')}>
          {t('sponsor.confirm_disclosure')}
        </Button>
      )}
    </article>
  );
}
