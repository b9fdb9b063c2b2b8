import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import type { Offer, Party } from '../../programRecords.ts';
import { TermsFacts } from '../ProgramFacts.tsx';
import { formatProgramMoney } from '../programMoney.ts';

/** The offer that counts now, and who has accepted it. */
export function CurrentOffer({ offer }: { offer: Offer | null }) {
  const { t } = useTranslation('programs');
  const about = <small>{t('offer.about')}</small>;
  if (!offer) {
    return (
      <section>
        <h3>{t('offer.responses')}</h3>
        <p>{t('offer.none')}</p>
        {about}
      </section>
    );
  }
  const answerOf = (party: Party) => {
    const acceptance = offer.acceptances.find(one => one.party === party);
    if (!acceptance) return t('offer.open');
    return [t('offer.accepted'), dateTimeService.formatCompactDateTime(acceptance.acceptedAt)].join(' · ');
  };
  return (
    <>
      <section>
        <h3>{t('offer.responses')}</h3>
        <KeyValue
          rows={[
            { label: t('offer.version'), value: offer.version },
            { label: t('offer.applicant'), value: answerOf('applicant') },
            { label: 'Corvela', value: answerOf('zuvan') },
            {
              label: t('offer.until'),
              value: dateTimeService.formatCompactDateTime(offer.economicContent.validUntil),
            },
          ]}
        />
        {about}
      </section>
      <TermsFacts title={t('offer.economics')} terms={offer.economicContent} />
    </>
  );
}

/** All offers that were made, the first one first. */
export function OfferHistory({ offers }: { offers: readonly Offer[] }) {
  const { t, locale } = useTranslation('programs');
  if (!offers.length) return null;
  return (
    <section>
      <h3>{t('offer.history')}</h3>
      <Timeline
        rows={offers.map(({ id, version, economicContent: { price }, proposedBy, createdAt }) => ({
          id,
          title: `${t('offer.number', { version })} · ${formatProgramMoney(price.amountMinor, price.currency, locale)}`,
          detail: [
            proposedBy === 'zuvan' ? 'Corvela' : t('offer.applicant'),
            dateTimeService.formatCompactDateTime(createdAt),
          ].join(' · '),
        }))}
      />
    </section>
  );
}
