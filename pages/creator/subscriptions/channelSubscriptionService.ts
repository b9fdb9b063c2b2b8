import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { createSubscriptionCalls } from './subscriptionCalls.ts';
import type { TierPrices } from './subscriptionPrices.ts';
import {
  type ChannelOffer,
  readCounts,
  readOffer,
  readOwnOffer,
  readSubscription,
  readSubscriptions,
} from './subscriptionRecords.ts';

/** What creators offer to those who pay for their channel, and what these have. Nobody can begin to pay here. */
export function createChannelSubscriptionService(backend: Pick<ServiceBackend, 'getClient'>) {
  const call = createSubscriptionCalls(backend);
  return {
    readPublisherPricing: () => call('read_my_channel_subscription_offer_v1', {}, readOwnOffer),

    /** Also switches the offer on. */
    setPublisherPricing: (prices: TierPrices, p_accept_terms: boolean) =>
      call(
        'set_my_channel_subscription_offer_v1',
        {
          p_k1_minor: prices[1],
          p_k2_minor: prices[2],
          p_k3_minor: prices[3],
          p_enable: true,
          p_accept_terms,
        },
        readOwnOffer,
      ),

    /** Null where nothing is offered, or nobody can tell. */
    async readPublisherOffer(p_publisher_id: string): Promise<ChannelOffer | null> {
      const answer = await call('read_channel_subscription_offer_v1', { p_publisher_id }, readOffer);
      return answer.ok ? answer.data : null;
    },

    /** What the person has of somebody's channel. */
    read: (p_publisher_user_id: string) =>
      call('read_my_channel_subscription_v1', { p_publisher_user_id }, reply => ({
        subscription: readSubscription(reply.subscription) ?? null,
        isPublisher: reply.isPublisher === true,
      })),

    list: () => call('list_my_active_channel_subscriptions_v1', {}, readSubscriptions),

    /** What is paid for stays until its end. */
    cancel: (p_publisher_user_id: string): Promise<ServiceResult> =>
      call('cancel_my_channel_subscription_v1', { p_publisher_user_id }, () => true),

    counts: () => call('read_my_channel_subscription_counts_v1', {}, readCounts),
  };
}

export const channelSubscriptionService = createChannelSubscriptionService(serviceBackend);
