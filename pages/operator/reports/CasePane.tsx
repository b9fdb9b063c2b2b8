import { type ReactNode, useState } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import { useFresh } from '#business/contract/useFresh.ts';
import { openBusiness } from '#business/opening/openBusiness.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Timeline } from '#ui/lists/Timeline.tsx';
import { DeskPane } from '../center/DeskPane.tsx';
import type { Sending } from '../center/sending.ts';
import { UnclearDecision } from '../center/UnclearDecision.tsx';
import { useDecisionRecorder, useUnclearDecision } from '../center/unclearDecisions.ts';
import { useDeskRefresh } from '../center/useDeskRefresh.ts';
import { WhenAdmitted } from '../center/WhenAdmitted.tsx';
import { useReason } from '../deciding/operatorReasons.ts';
import type { CasePaneWays } from './CaseDesk.tsx';
import { CaseDecisionDialog } from './case/CaseDecisionDialog.tsx';
import { IntakeFacts } from './case/IntakeFacts.tsx';
import { ProductName } from './case/ProductName.tsx';
import { type CaseDeskName, isReadOnly, refusalTopics, wordsOf } from './caseDesks.ts';
import type { CaseDecision, DecidedStatus, OpenCase, ReportedCase } from './caseRecords.ts';
import { caseTones } from './caseTones.ts';
import { useShownProduct } from './useShownProduct.ts';
import './CasePane.css';

interface CasePaneProps<Seen extends OpenCase> extends CasePaneWays {
  desk: CaseDeskName;
  title: string;
  /** What the operator does here, where the title only says of which kind the record is. */
  heading?: string;
  /** What an operator reads once more before they decide. */
  subjectOf?: (seen: Seen) => string;
  /** How that stands now. */
  stateOf?: (seen: Seen) => string;
  /** As the list knows it. */
  reported: ReportedCase;
  productId: string;
  read: (pages: number) => Promise<ServiceResult<Fresh<Seen>>>;
  /** Without it the case is only read. */
  decide?: (seen: Seen, decision: CaseDecision, reason: string, requestId: string) => Sending;
  /** What a decision leaves as it is, where somebody could think otherwise. */
  hintAt?: (seen: Seen, decision: CaseDecision) => string | undefined;
  /** What was reported, as far as it can be shown here. */
  children?: (seen: Seen, choose: ((decision: CaseDecision) => void) | undefined) => ReactNode;
}

const kinds: Partial<Record<CaseDecision, ButtonProps['kind']>> = { resolved: 'primary', dismissed: 'quiet' };
const order: readonly DecidedStatus[] = ['dismissed', 'triaged', 'resolved'];

/** One case: what it is about, what people say, and the decision. */
export function CasePane<Seen extends OpenCase>(props: CasePaneProps<Seen>) {
  const {
    desk,
    title,
    heading,
    subjectOf,
    stateOf,
    reported,
    productId,
    read,
    decide,
    hintAt,
    onChanged,
    onClose,
    onProduct,
    children,
  } = props;
  const { t, locale } = useTranslation('reportDesks');
  const words = wordsOf(desk);
  const describeShown = useShownProduct();
  const shell = useShell();
  const [pages, setPages] = useState(1);
  const loaded = useFresh(reported.reportId, () => read(pages));
  useReloadAfter(pages, loaded.reload);
  useDeskRefresh(loaded.reload);
  const { reason, change } = useReason(reported.reportId);
  const unclear = useUnclearDecision(reported.reportId);
  const send = useDecisionRecorder();
  const [chosen, setChosen] = useState<{ decision: CaseDecision; seen: Seen }>();
  const seen = loaded.state === 'there' ? loaded.data.data : undefined;
  const { status, createdAt, resolvedAt, intakeCount, product, organizationId, ...known } = seen?.case ?? reported;
  const business = product?.businessName ?? organizationId;
  const address = product?.address;
  const name = <ProductName productId={productId} known={product?.name} />;

  async function record({ decision, seen }: NonNullable<typeof chosen>): Promise<ServiceResult | undefined> {
    if (!decide) return undefined;
    const requestId = crypto.randomUUID();
    const answer = await send(
      { recordId: reported.reportId, title, verb: t(`verb.${decision}`), topic: refusalTopics[desk] },
      decide(seen, decision, reason.trim(), requestId),
      () => change(''),
    );
    if (answer?.ok) return answer;
    loaded.reload();
    onChanged();
    if (!answer) setChosen(undefined);
    return answer;
  }
  const choose = (decision: CaseDecision) => seen && setChosen({ decision, seen });
  const allowed = order.filter(one => seen?.allowedCaseStatuses.includes(one));
  const foot = unclear ? (
    <UnclearDecision isInPane decision={unclear} />
  ) : (
    allowed.length > 0 && (
      <>
        {desk === 'discussionModeration' && (
          <small>{joinLabel(t('decide.caseStatus'), t('decide.staysVisible'), locale)}</small>
        )}
        {allowed.map(decision => (
          <Button key={decision} kind={kinds[decision]} onClick={() => choose(decision)}>
            {t(`verb.${decision}`)}
          </Button>
        ))}
      </>
    )
  );
  return (
    <DeskPane
      title={heading ?? title}
      foot={foot}
      closeLabel={words === 'productReports' ? undefined : t(`close.${words}`)}
      onClose={onClose}
    >
      <p className="operator-pane-tags">
        {heading && <Tag size="m">{title}</Tag>}
        <Tag size="m" tone={caseTones[status]}>
          {t(isReadOnly(desk) ? `readStatus.${status}` : `status.${status}`)}
        </Tag>
      </p>
      <WhenAdmitted
        loaded={loaded}
        awaited={t(`loadCase.${words}`)}
        retryLabel={t(`reopenCase.${words}`)}
        topic={refusalTopics[desk]}
      >
        {({ data }) => (
          <>
            {children?.(data, unclear ? undefined : choose)}
            <section>
              {desk !== 'discussionModeration' && <h3>{t(`facts.${desk}`)}</h3>}
              <KeyValue
                rows={[
                  { label: t('field.case'), value: <bdi>{reported.reportId}</bdi> },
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
                  ...(desk === 'discussionReports' && intakeCount !== null
                    ? [
                        {
                          label: t('field.intakesReceived'),
                          value: intakeCount.toLocaleString(getUiLanguageTag(locale)),
                        },
                      ]
                    : []),
                  { label: t('field.created'), value: dateTimeService.formatCompactDateTime(createdAt) },
                  ...(resolvedAt || isReadOnly(desk)
                    ? [
                        {
                          label: t('field.closed'),
                          value: resolvedAt ? dateTimeService.formatCompactDateTime(resolvedAt) : t('notSpecified'),
                        },
                      ]
                    : []),
                  ...('caseVersion' in known ? [{ label: t('field.version'), value: String(known.caseVersion) }] : []),
                ]}
              />
            </section>
            <section>
              <h3>
                {isReadOnly(desk) ? joinLabel(t(`intakes.${desk}`), data.intakes.length, locale) : t('field.reports')}
              </h3>
              {!isReadOnly(desk) && intakeCount !== null && (
                <small>
                  {t('field.totalReports', { count: intakeCount.toLocaleString(getUiLanguageTag(locale)) })}
                </small>
              )}
              {!data.intakes.length && <p>{t('noIntakes')}</p>}
              <Timeline
                rows={data.intakes.map(({ intakeId: id, reason, details, createdAt: saidAt, target }) => ({
                  id,
                  title: <bdi>{reason}</bdi>,
                  text: isReadOnly(desk) ? (
                    <>
                      <bdi>{details || t('noDetails')}</bdi>
                      <IntakeFacts intakeId={id} target={target} />
                    </>
                  ) : (
                    details && <bdi>{details}</bdi>
                  ),
                  detail: [
                    dateTimeService.formatCompactDateTime(saidAt),
                    ...(target && !isReadOnly(desk) ? describeShown(target) : []),
                  ].join(' · '),
                }))}
              />
              {data.hasMore && (
                <Button size="s" onClick={() => setPages(pages + 1)}>
                  {t('more')}
                </Button>
              )}
            </section>
            {!isReadOnly(desk) && !unclear && !allowed.length && !data.allowedEntryActions?.length && (
              <p>{t(`noDecision.${desk}`)}</p>
            )}
            {desk !== 'productReports' && (
              <section>
                <small>{t(`note.${desk}`)}</small>
              </section>
            )}
          </>
        )}
      </WhenAdmitted>
      {chosen && !isReadOnly(desk) && (
        <CaseDecisionDialog
          desk={desk}
          decision={chosen.decision}
          subject={subjectOf?.(chosen.seen) ?? title}
          state={stateOf?.(chosen.seen)}
          hint={hintAt?.(chosen.seen, chosen.decision)}
          reason={reason}
          onChange={change}
          onRecord={() => record(chosen)}
          onDone={() => {
            setChosen(undefined);
            pushToast(t('decide.recorded'), 'success');
            loaded.reload();
            onChanged();
          }}
          onClose={() => setChosen(undefined)}
        />
      )}
    </DeskPane>
  );
}
