import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import type { OfferRequirement, PublisherPricing } from '../subscriptionRecords.ts';
import './OfferStanding.css';

/** What stands between the person and their offer. Whoever has all that it takes can look it up. */
export function OfferStanding({ offer }: { offer: PublisherPricing }) {
  const { t } = channelSubscriptionText.useTexts();
  const { status, enabled, graceUntil, eligible, requirements } = offer;
  const lacksMore = requirements.some(({ key, met }) => key !== 'terms' && !met);
  const note =
    status === 'grace' && graceUntil
      ? t('offer.grace', { date: dateTimeService.formatEventDay(graceUntil) })
      : (status === 'paused' || status === 'suspended') && t(`offer.${status}`);
  const list = (
    <ul className="creator-requirements">
      {requirements.map(one => (
        <Requirement key={one.key} requirement={one} />
      ))}
    </ul>
  );
  return (
    <>
      {note && (
        <Notice tone="warning" icon="warning">
          {note}
        </Notice>
      )}
      {eligible ? (
        <Disclosure className="creator-requirements-met" heading={t('offer.requirements')}>
          {list}
        </Disclosure>
      ) : (
        <section>
          <GroupHeading hint={!enabled && lacksMore ? t('offer.incomplete') : undefined}>
            {t('offer.requirements')}
          </GroupHeading>
          {list}
        </section>
      )}
    </>
  );
}

const hour = 3_600;

function Requirement({ requirement: { key, met, current, required } }: { requirement: OfferRequirement }) {
  const { t, locale } = channelSubscriptionText.useTexts();
  const write = (count: number) => writeNumber(key === 'broadcastSeconds' ? count / hour : count, locale, 1);
  // What is met may be far above what is asked, and "27 of 25" would read like a fault.
  const isUnderWay = !met && current !== null && required !== null && required > 1;
  return (
    <li data-met={met}>
      <Icon name={met ? 'check' : 'info'} size={16} />
      {t(`requirement.${key}`)}
      <small>
        {isUnderWay
          ? t('offer.progress', { current: write(current), target: write(required) })
          : t(met ? 'offer.met' : 'offer.pending')}
      </small>
    </li>
  );
}
