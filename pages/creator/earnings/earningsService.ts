import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Field } from '#core/values/replyFields.ts';
import { failure } from '#core/values/serviceResult.ts';
import { affiliate, attribution, earnings, fanFunding, sponsorOffer, standing } from './earningRecords.ts';

export type SponsorAnswer = 'accept' | 'decline' | 'confirm_disclosure';

const unreadable = failure('EARNINGS_FAILED', 'How the earnings stand gave no readable answer.');

/** How a creator's earnings stand. Nothing here moves money. */
export function createEarningsService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const read = <Value>(procedure: string, args: object, as: Field<Value>) =>
    ask(
      getClient,
      client => client.rpc(procedure, args),
      unreadable,
      // Some replies have no state, since they are always there.
      (reply: unknown) =>
        isRecord(reply) && (reply.state ?? 'AVAILABLE') === 'AVAILABLE' ? readReply(as, reply) : undefined,
    );
  return {
    readEarnings: () => read('get_creator_dashboard_snapshot', {}, earnings),
    readStanding: () => read('get_my_fraud_risk_state', {}, standing),

    /** What comes besides gifts and subscriptions. */
    async readOtherWays(p_creator_id: string) {
      const [fans, links, ads] = await Promise.all([
        read('get_creator_fan_funding_foundation', { p_creator_id }, fanFunding),
        read('get_affiliate_summary', {}, affiliate),
        read('get_creator_attribution_summary', { p_creator_id }, attribution),
      ]);
      if (!fans.ok) return fans;
      if (!links.ok) return links;
      return ads.ok ? { ok: true as const, data: { fans: fans.data, links: links.data, ads: ads.data } } : ads;
    },

    readOffer: (p_agreement_id: string) => read('get_sponsored_live_readiness', { p_agreement_id }, sponsorOffer),
    answerOffer: (p_agreement_id: string, p_action: SponsorAnswer) =>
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
  };
}

export const earningsService = createEarningsService(serviceBackend);
