/*
 * Shows four of the lanes with one component, as a list of rows and a pane to decide about the one
 * that is open. `reviewLanes.list` loads the rows, `allowedReviewQueueDecisions` says which
 * buttons a row gets, and the tables here add their look and hints. What the operator chooses goes
 * to `sendLaneDecision` with the id and `updatedAt` of the row. Differences between lanes hang on
 * `lane`, which the desks at the end fix to one value each.
 */
import { policyReasons } from '#business/campaigns/campaign.ts';
import { campaignText } from '#business/campaigns/campaignText.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import type { ReviewLanesTexts } from '#i18n/locales/reviewLanesResources.ts';
import type { ButtonProps } from '#ui/controls/Button.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { sending } from '../../center/sending.ts';
import { DecisionDesk } from '../../deciding/DecisionDesk.tsx';
import { DecisionPane } from '../../deciding/DecisionPane.tsx';
import { allowedReviewQueueDecisions, type LaneDecision, type LaneRow } from '../laneRecords.ts';
import { reviewLanes, sendLaneDecision } from '../reviewLanes.ts';
import { CampaignFacts } from './CampaignFacts.tsx';
import { LaneStatus } from './LaneStatus.tsx';
import { reviewLaneTexts } from './reviewLaneTexts.ts';

/**
 * Appeals and payouts have desks of their own. A lane added here also needs an entry in `hints`,
 * which `satisfies` demands.
 */
type Decided = 'communityQuarantine' | 'supportNotes' | 'campaignReviews' | 'businessApplications';

const kinds: Partial<Record<LaneDecision, ButtonProps['kind']>> = {
  approved: 'primary',
  release: 'primary',
  rejected: 'quiet',
};

/** What comes of a decision for those whom it is about. */
const hints = {
  communityQuarantine: { quarantine: 'quarantineScope', release: 'hint.release' },
  supportNotes: { hide: 'hint.hide', dismissed: 'hint.keep' },
  campaignReviews: { in_review: 'hint.started', approved: 'hint.campaign' },
  businessApplications: { under_review: 'hint.started', approved: 'hint.founded', rejected: 'hint.declined' },
} as const satisfies Record<Decided, Partial<Record<LaneDecision, keyof ReviewLanesTexts>>>;

/**
 * Both turn a campaign down, so both ask for a policy reason meant for its business. The pane gets
 * these `answers` in the campaign lane alone, although business applications can be `rejected`
 * too.
 */
const isRefusal = (name: LaneDecision) => name === 'rejected' || name === 'requires_changes';

type ShownCampaign = LaneRow<'campaignReviews'> & {
  readonly campaign: NonNullable<LaneRow<'campaignReviews'>['campaign']>;
};
/** Not every backend sends the ad itself beside its title and text. */
const isShown = (row: LaneRow<Decided>): row is ShownCampaign => 'campaign' in row && row.campaign !== null;

interface LaneDeskProps {
  lane: Decided;
}

function ReviewLanePanel({ lane }: LaneDeskProps) {
  const { t } = reviewLaneTexts.useTexts();
  const { t: tCampaign } = campaignText.useTexts();
  const hintsHere: Partial<Record<LaneDecision, keyof ReviewLanesTexts>> = hints[lane];
  // For an ad that isn't shown, `adUnseen` comes before the hint on approval, so that the operator
  // reads it once more when they confirm. `approved` has to keep its hint under `campaignReviews`:
  // without one, the joined text would end in the word undefined.
  const hintAt = (row: LaneRow<Decided>, name: LaneDecision) => {
    const hint = hintsHere[name] && t(hintsHere[name]);
    return lane === 'campaignReviews' && name === 'approved' && !isShown(row) ? `${t('adUnseen')} ${hint}` : hint;
  };
  const answers = {
    label: t('policyReason'),
    hint: t('toBusiness'),
    options: policyReasons.map(value => ({ value, label: tCampaign(`reason.${value}`) })),
  };
  // `key` gives each row a pane of its own, so that no state of one is left over for the next.
  // `version` lets the pane notice that the open row has changed. `decide` puts lane and row
  // before whatever the pane passes as `wish`, so the order there has to fit the parameters of
  // `sendLaneDecision`. `detail` is left out once the ad itself is shown.
  return (
    <DecisionDesk<LaneRow<Decided>>
      title={`desk.${lane}`}
      load={() => reviewLanes.list(lane)}
      columns={[
        { key: 'title', label: t(`name.${lane}`), render: ({ title }) => <bdi>{title}</bdi> },
        {
          key: 'status',
          label: t('field.status'),
          priority: 2,
          render: ({ status }) => <LaneStatus status={status} />,
        },
        {
          key: 'since',
          label: t('field.updated'),
          align: 'end',
          render: ({ updatedAt }) => dateTimeService.formatCompactDateTime(updatedAt),
        },
      ]}
      renderPane={(row, pane) => (
        <DecisionPane<LaneDecision>
          key={row.id}
          {...pane}
          recordId={row.id}
          title={row.title}
          version={row.updatedAt}
          decisions={allowedReviewQueueDecisions(lane, row).map(name => ({
            name,
            verb: t(`verb.${name}`),
            kind: kinds[name],
            hint: hintAt(row, name),
            isHarsh: name === 'quarantine' || name === 'hide',
            ...(lane === 'campaignReviews' && isRefusal(name) && { answers }),
          }))}
          decide={(...wish) => sending(sendLaneDecision, [lane, { id: row.id, updatedAt: row.updatedAt }, ...wish])}
        >
          {'blockedEvidence' in row && row.blockedEvidence && (
            <Notice tone="warning" icon="warning">
              {t('blocked')}
            </Notice>
          )}
          <KeyValue
            rows={[
              { label: t('field.status'), value: <LaneStatus status={row.status} /> },
              { label: t('field.updated'), value: dateTimeService.formatCompactDateTime(row.updatedAt) },
            ]}
          />
          {isShown(row) && <CampaignFacts campaign={row.campaign} />}
          {lane === 'campaignReviews' && !isShown(row) && (
            <Notice tone="warning" icon="warning">
              {t('adUnseen')}
            </Notice>
          )}
          {row.detail && !isShown(row) && (
            <section>
              <h3>{t(`detail.${lane}`)}</h3>
              <p dir="auto">{row.detail}</p>
            </section>
          )}
        </DecisionPane>
      )}
    >
      {lane === 'communityQuarantine' && <p>{t('quarantineScope')}</p>}
    </DecisionDesk>
  );
}

export const QuarantineDesk = () => <ReviewLanePanel lane="communityQuarantine" />;
export const SupportNotesDesk = () => <ReviewLanePanel lane="supportNotes" />;
export const CampaignsDesk = () => <ReviewLanePanel lane="campaignReviews" />;
export const BusinessApplicationsDesk = () => <ReviewLanePanel lane="businessApplications" />;
