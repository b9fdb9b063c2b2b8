import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { Economics, ProgramApplication } from '../programRecords.ts';
import { formatProgramMoney } from './programMoney.ts';
import './ProgramFacts.css';

interface DeclarationProps {
  application: ProgramApplication;
  /** Nobody has looked yet whose accounts these are. */
  isUnproven?: boolean | undefined;
}

/** What the applicant tells of themselves. */
export function Declaration({ application, isUnproven }: DeclarationProps) {
  const { t } = useTranslation('programs');
  const { content, currentSnapshotId, originalSubmissionSnapshotId } = application;
  const { introduction, socialProfiles } = content;
  return (
    <section>
      <h3>{t('declared')}</h3>
      {introduction && <p>{introduction}</p>}
      {socialProfiles && socialProfiles.length > 0 && (
        <ul className="operator-profiles">
          {socialProfiles.map(({ platform, handle, canonicalUrl }) => (
            <li key={`${platform} ${handle} ${canonicalUrl}`}>
              {platforms[platform]} · <bdi>{handle}</bdi>
              <OutsideLink href={canonicalUrl}>
                <bdi>{canonicalUrl}</bdi>
              </OutsideLink>
            </li>
          ))}
        </ul>
      )}
      {isUnproven && <small>{t('unproven')}</small>}
      <KeyValue
        rows={[
          { label: t('field.currentSnapshot'), value: <bdi>{currentSnapshotId ?? '—'}</bdi> },
          // Until the applicant has told something anew, there is only one.
          ...(originalSubmissionSnapshotId === currentSnapshotId
            ? []
            : [{ label: t('field.firstSnapshot'), value: <bdi>{originalSubmissionSnapshotId ?? '—'}</bdi> }]),
        ]}
      />
    </section>
  );
}

const platforms = { instagram: 'Instagram', youtube: 'YouTube', tiktok: 'TikTok', twitch: 'Twitch', x: 'X' } as const;

/** What the applicant was asked for, while it is their turn. */
export function InformationRequest({
  requestedFields,
  publicReason,
}: NonNullable<ProgramApplication['informationRequest']>) {
  const { t } = useTranslation('programs');
  return (
    <section>
      <h3>{t('requested')}</h3>
      <p>{publicReason}</p>
      <ul>
        {requestedFields.map(field => (
          <li key={field}>{t(`asked.${field}`)}</li>
        ))}
      </ul>
    </section>
  );
}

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
          { label: t('terms.amount'), value: formatProgramMoney(price.amountMinor, price.currency, locale) },
          {
            label: t('terms.quantity'),
            value: `${writeNumber(quantity, locale)} × ${t(`unit.${unit}`)}`,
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
