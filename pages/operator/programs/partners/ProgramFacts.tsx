import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { Economics, ProgramApplication } from '../programRecords.ts';
import './ProgramFacts.css';

interface DeclarationProps extends Pick<ProgramApplication, 'content'> {
  /** Nobody has looked yet whose accounts these are. */
  isUnproven?: boolean;
}

/** What the applicant tells of themselves. */
export function Declaration({ content, isUnproven }: DeclarationProps) {
  const { t } = useTranslation('programs');
  const { introduction, socialProfiles } = content;
  return (
    <section>
      <h3>{t('declared')}</h3>
      {introduction && <p>{introduction}</p>}
      {socialProfiles?.map(({ platform, handle, canonicalUrl }) => (
        <Button
          key={canonicalUrl}
          size="s"
          kind="quiet"
          icon="externalLink"
          onClick={() => void openOutside(canonicalUrl)}
        >
          <bdi>{handle}</bdi> · {platforms[platform]}
        </Button>
      ))}
      {isUnproven && <small>{t('unproven')}</small>}
    </section>
  );
}

const platforms = { instagram: 'Instagram', youtube: 'YouTube', tiktok: 'TikTok', twitch: 'Twitch', x: 'X' } as const;

/** What is offered, for how much and until when. */
export function TermsFacts({ title, terms }: { title: string; terms: Economics }) {
  const { t, locale } = useTranslation('programs');
  const { price, scope, unit, quantity, servicePeriod, pricingDescription } = terms;
  const { startAt, endAt } = servicePeriod;
  return (
    <section className="operator-terms">
      <h3>{title}</h3>
      <KeyValue
        rows={[
          { label: t('terms.amount'), value: createMoneyFormat(price.currency, locale, true).write(price.amountMinor) },
          {
            label: t('terms.quantity'),
            value: `${quantity.toLocaleString(getUiLanguageTag(locale))} × ${t(`unit.${unit}`)}`,
          },
          { label: t('terms.startAt'), value: dateTimeService.formatCompactDateTime(startAt) },
          { label: t('terms.endAt'), value: dateTimeService.formatCompactDateTime(endAt) },
        ]}
      />
      <p>{scope}</p>
      <p>{pricingDescription}</p>
    </section>
  );
}
