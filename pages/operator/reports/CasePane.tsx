import type { ComponentProps, ReactNode } from 'react';
import { openBusiness } from '#business/opening/openBusiness.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import { DeskPane } from '../center/DeskPane.tsx';
import { WhenAdmitted } from '../center/WhenAdmitted.tsx';
import type { CasePaneWays } from './CaseDesk.tsx';
import { ProductName } from './case/ProductName.tsx';
import { type CaseDeskName, refusalTopics, wordsOf } from './caseDesks.ts';
import type { OpenCase } from './caseRecords.ts';
import { caseTones } from './caseTones.ts';
import type { ReadCase } from './useOpenCase.ts';
import './CasePane.css';

type Intake = OpenCase['intakes'][number];

/** What each desk says of its cases itself. */
export interface CaseWords {
  desk: CaseDeskName;
  title: string;
  /** What the operator does here, where the title only says of which kind the record is. */
  heading?: string;
  /** Above the facts, unless they go on with what stands there already. */
  factsTitle?: string;
  /** What the button says to those who hear it. */
  closeLabel?: string;
  /** What can be done about it here, and what can't. */
  note?: string;
  productId: string;
}

interface CasePaneProps<Seen extends OpenCase> extends CaseWords, Omit<CasePaneWays, 'onChanged'> {
  open: ReadCase<Seen>;
  status: string;
  /** Stands for the time at which it was closed while it isn't. */
  unclosed?: string;
  moreFacts?: ComponentProps<typeof KeyValue>['rows'];
  reportsTitle: string;
  /** How many there are in all. */
  reportsCount?: string | undefined;
  describeReport: (report: Intake) => { text: ReactNode; detail?: readonly string[] };
  foot?: ReactNode;
  /** What was reported, as far as it can be shown here. */
  children?: ((seen: Seen) => ReactNode) | undefined;
}

/** One case: what it is about, and what people say. */
export function CasePane<Seen extends OpenCase>(props: CasePaneProps<Seen>) {
  const { desk, title, heading, factsTitle, closeLabel, note, productId, open, status, unclosed, foot } = props;
  const { moreFacts = [], reportsTitle, reportsCount, describeReport, onClose, onProduct, children } = props;
  const { t } = useTranslation('reportDesks');
  const shell = useShell();
  const { reportId, createdAt, resolvedAt, product, organizationId, ...known } = open.known;
  const business = product?.businessName ?? organizationId;
  const address = product?.address;
  const name = <ProductName productId={productId} known={product?.name} />;
  const closed = resolvedAt ? dateTimeService.formatCompactDateTime(resolvedAt) : unclosed;

  return (
    <DeskPane title={heading ?? title} foot={foot} closeLabel={closeLabel} onClose={onClose}>
      <p className="operator-pane-tags">
        {heading && <Tag size="m">{title}</Tag>}
        <Tag size="m" tone={caseTones[known.status]}>
          {status}
        </Tag>
      </p>
      <WhenAdmitted
        loaded={open.loaded}
        awaited={t(`loadCase.${wordsOf(desk)}`)}
        retryLabel={t(`reopenCase.${wordsOf(desk)}`)}
        topic={refusalTopics[desk]}
      >
        {({ data }) => (
          <>
            {children?.(data)}
            <section>
              {factsTitle && <h3>{factsTitle}</h3>}
              <KeyValue
                rows={[
                  { label: t('field.case'), value: <bdi>{reportId}</bdi> },
                  {
                    label: t('field.product'),
                    value: address ? (
                      <Button
                        size="s"
                        kind="quiet"
                        onClick={() => void openBusiness(shell, { ...address, variantId: null, countryCode: null })}
                      >
                        {name}
                      </Button>
                    ) : (
                      name
                    ),
                  },
                  {
                    label: t('field.productNumber'),
                    value: (
                      <>
                        <bdi>{productId}</bdi>{' '}
                        <Button size="s" kind="quiet" onClick={() => onProduct(productId)}>
                          {t('filter.product')}
                        </Button>
                      </>
                    ),
                  },
                  ...(business ? [{ label: t('field.business'), value: <bdi>{business}</bdi> }] : []),
                  ...moreFacts,
                  { label: t('field.created'), value: dateTimeService.formatCompactDateTime(createdAt) },
                  ...(closed ? [{ label: t('field.closed'), value: closed }] : []),
                  ...('caseVersion' in known ? [{ label: t('field.version'), value: String(known.caseVersion) }] : []),
                ]}
              />
            </section>
            <section>
              <h3>{reportsTitle}</h3>
              {reportsCount && <small>{reportsCount}</small>}
              {!data.intakes.length && <p>{t('noIntakes')}</p>}
              <Timeline
                rows={data.intakes.map(report => {
                  const { text, detail = [] } = describeReport(report);
                  return {
                    id: report.intakeId,
                    title: <bdi>{report.reason}</bdi>,
                    text,
                    detail: [dateTimeService.formatCompactDateTime(report.createdAt), ...detail].join(' · '),
                  };
                })}
              />
              {data.hasMore && (
                <Button size="s" onClick={open.readMore}>
                  {t('more')}
                </Button>
              )}
            </section>
            {note && (
              <section>
                <small>{note}</small>
              </section>
            )}
          </>
        )}
      </WhenAdmitted>
    </DeskPane>
  );
}
