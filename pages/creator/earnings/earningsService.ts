import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { observedMonetizationRead } from '../revenue/observedMonetizationRead.ts';
import { refuseState } from '../revenue/refuseState.ts';
import {
  affiliate,
  attribution,
  earnings,
  entitlements,
  fanFunding,
  payout,
  sponsorOffer,
  standing,
} from './earningRecords.ts';

export type SponsorAnswer = 'accept' | 'decline' | 'confirm_disclosure';

const unreadable = failure('EARNINGS_FAILED', 'How the earnings stand gave no readable answer.');
/** Of what may be missing: then nothing has to be said. */
const closed = failure('EARNINGS_CLOSED', 'This is closed by a state that this version does not know.');
const dataOf = <Value>(answer: ServiceResult<Value>) => (answer.ok ? answer.data : null);
/** Any other refusal says that something isn't open to the person: then it isn't there for them. */
const isUnread = (answer: ServiceResult): answer is ServiceFailure =>
  !answer.ok && [unreadable.error.code, 'NETWORK', 'RATE_LIMITED'].includes(answer.error.code);

/** How a creator's earnings stand. Nothing here moves money. */
export function createEarningsService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /** `operation` is its name in the log. */
  async function read<Value>(
    operation: string,
    procedure: string,
    args: object,
    as: Field<Value>,
    otherwise: ServiceFailure = unreadable,
  ): Promise<ServiceResult<Value>> {
    const surface = operation === 'attribution.read' ? 'business' : 'creator';
    const answer = await observedMonetizationRead(operation, { surface }, () =>
      ask(
        getClient,
        client => client.rpc(procedure, args),
        unreadable,
        (reply: unknown) => (isRecord(reply) ? reply : undefined),
      ),
    );
    if (!answer.ok) return answer;
    // Some replies have no state, since they are always there.
    const { state = 'AVAILABLE', eligibilityState } = answer.data;
    // How far somebody is from a payout is told even while they get none.
    if (state !== 'AVAILABLE' && typeof eligibilityState !== 'string') return refuseState(state, otherwise);
    const data = readReply(as, answer.data);
    return data === undefined ? unreadable : { ok: true, data };
  }
  const getCreatorFanFundingFoundation = (p_creator_id: string) =>
    read('fan_funding.read', 'get_creator_fan_funding_foundation', { p_creator_id }, fanFunding, closed);
  const getAffiliateSummary = () => read('affiliate.read', 'get_affiliate_summary', {}, affiliate, closed);
  const getCreatorAttributionSummary = (p_creator_id: string) =>
    read('attribution.read', 'get_creator_attribution_summary', { p_creator_id }, attribution, closed);
  const getEffectiveEntitlements = () =>
    read('entitlement.read', 'get_effective_entitlements', {}, entitlements, closed);
  return {
    readEarnings: () => read('creator_dashboard.read', 'get_creator_dashboard_snapshot', {}, earnings),
    getCreatorPayoutEligibility: () => read('payout_eligibility.read', 'get_creator_payout_eligibility', {}, payout),
    getMyFraudRiskState: () => read('fraud.evaluate', 'get_my_fraud_risk_state', {}, standing),

    /** What comes besides gifts: null for what isn't open to the person. */
    async readOtherWays(p_creator_id: string) {
      const answers = await Promise.all([
        getCreatorFanFundingFoundation(p_creator_id),
        getAffiliateSummary(),
        getCreatorAttributionSummary(p_creator_id),
        getEffectiveEntitlements(),
      ]);
      const unread = answers.find(isUnread);
      if (unread) return unread;
      const [fans, links, ads, own] = answers;
      const isHeld = dataOf(own)?.decisions.some(
        ({ status, allowed }) => ['ACTIVE', 'GRACE'].includes(status) && !allowed,
      );
      return {
        ok: true as const,
        data: { fans: dataOf(fans), links: dataOf(links), ads: dataOf(ads), isHeld: isHeld === true },
      };
    },

    getSponsoredLiveReadiness: (p_agreement_id: string) =>
      read('sponsored_live.read', 'get_sponsored_live_readiness', { p_agreement_id }, sponsorOffer),
    respondSponsoredLiveProposal: (p_agreement_id: string, p_action: SponsorAnswer) =>
      observedMonetizationRead(
        'sponsored_live.mutation',
        { surface: 'creator', sponsoredStep: p_action === 'confirm_disclosure' ? 'disclosure' : 'creator_response' },
        () =>
          ask(
            getClient,
            client =>
              client.rpc('respond_sponsored_live_proposal', {
                p_agreement_id,
                p_action,
                p_disclosure_confirmed: p_action !== 'decline',
                p_disclosure_label: p_action === 'confirm_disclosure' ? 'Sponsored' : null,
              }),
            unreadable,
          ),
      ),
  };
}

export const earningsService = createEarningsService(serviceBackend);
