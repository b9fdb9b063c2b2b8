import { isRecord } from '#core/values/isRecord.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { parseDeepLink } from '#shell/links/parseDeepLink.ts';
import { writeTeamInvitation } from '#shell/links/teamInvitationLink.ts';
import type { TalkSide } from './discussion/entry.ts';
import { openBusiness } from './opening/openBusiness.ts';
import type { OwnerSectionKey } from './owner/ownerSections.ts';

const roleNews = ['changed', 'removed'] as const;
const productDecisions = ['approved', 'requires_changes', 'rejected', 'suspended'] as const;
const campaignDecisions = ['approved', 'requires_changes', 'rejected'] as const;
const decisions = ['approved', 'rejected'] as const;

/** News of a business that the person runs with others. */
interface OwnBusinessNews<Event extends string> {
  readonly event: Event;
  /** Not every backend says which business it is. */
  readonly organizationId?: string;
}

interface BusinessDecision extends OwnBusinessNews<(typeof decisions)[number]> {
  readonly business: string;
}

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    priceDrop: {
      readonly product: string;
      readonly business: string;
      /** What it costs now. Some backends only say that it is less. */
      readonly price?: { readonly amountMinor: number; readonly currency: string };
    };
    productQuestion: {
      readonly actor: string;
      readonly product: string;
      readonly business: string;
      readonly organizationId: string;
    };
    /** Somebody has answered what the person wrote below a product. */
    productReply: { readonly side: TalkSide };
    businessInvitation: { readonly actor: string; readonly business: string; readonly invitationId: string };
    /** The person does something else in the team of a business now, or nothing any more. */
    businessRole: OwnBusinessNews<(typeof roleNews)[number]> & { readonly business: string };
    /** What operators have decided about something that the business wants to publish. */
    productReview: OwnBusinessNews<(typeof productDecisions)[number]> & {
      readonly product: string;
      readonly productId: string;
    };
    campaignReview: OwnBusinessNews<(typeof campaignDecisions)[number]> & {
      readonly campaign: string;
      readonly campaignId: string | null;
    };
    categoryReview: BusinessDecision;
    profileReview: BusinessDecision;
  }
}

function readNews<Event extends string>(
  events: readonly Event[],
  word: string,
  metadata: unknown,
): OwnBusinessNews<Event> | undefined {
  const event = events.find(known => known === word);
  const organizationId = isRecord(metadata) ? metadata.organization_id : undefined;
  return event && { event, ...(typeof organizationId === 'string' && { organizationId }) };
}

/** Where those who run the business do something about it, or just to their businesses where nobody says which it is. */
const openSection =
  (section: OwnerSectionKey) =>
  ({ navigation }: Shell, { organizationId, itemId }: { organizationId?: string; itemId?: string }) =>
    navigation.open(
      organizationId
        ? { view: 'businessOwner', organizationId, section, ...(itemId && { itemId }) }
        : { view: 'businessOwner' },
    );

export const feature: Feature = {
  name: 'businessNotices',
  adds: [
    noticeKind('priceDrop', {
      begins: ['price-dropped:'],
      icon: 'package',
      read({ title: product, context_label: business, safe_metadata }) {
        const { amount_minor: amountMinor, currency } = isRecord(safe_metadata) ? safe_metadata : {};
        const isKnown = typeof amountMinor === 'number' && typeof currency === 'string';
        return { product, business, ...(isKnown && { price: { amountMinor, currency } }) };
      },
      say: ({ product, business, price }, t, locale) => ({
        title: product,
        preview: price
          ? t('local.priceDrop', { price: createMoneyFormat(price.currency, locale).write(price.amountMinor) })
          : t('local.priceDropped'),
        context: business,
      }),
    }),
    noticeKind('productQuestion', {
      begins: ['product-question:'],
      icon: 'package',
      read: ({ title: actor, preview: product, context_label: business, resource_id: organizationId }) =>
        organizationId ? { actor, product, business, organizationId } : undefined,
      say: ({ actor, product, business }, t) => ({
        title: actor,
        preview: t('local.productQuestion', { product }),
        context: business,
      }),
      follow: openSection('questions'),
    }),
    noticeKind('productReply', {
      begins: ['reply:'],
      read({ context_kind, safe_metadata }) {
        if (context_kind !== 'product') return undefined;
        const { entry_kind } = isRecord(safe_metadata) ? safe_metadata : {};
        return { side: entry_kind === 'comment' ? 'comments' : 'questions' };
      },
      say: () => ({}),
      follow(shell, { side }, { context }) {
        const link = parseDeepLink(context.deepLink ?? '');
        if (!link.ok || link.action.type !== 'business') return undefined;
        return openBusiness(shell, link.action.target, side);
      },
    }),
    noticeKind('businessInvitation', {
      begins: ['business-team-invited:'],
      read: ({ title: actor, context_label: business }, invitationId) => ({ actor, business, invitationId }),
      say: ({ actor, business }, t) => ({ title: actor, preview: t('local.businessInvitation', { business }) }),
      mark: ({ invitationId }) => ({
        deepLink: writeTeamInvitation({
          invitationId,
          locale: localizationService.getLanguage() === 'tr' ? 'tr' : 'en',
        }),
      }),
    }),
    noticeKind('businessRole', {
      begins: ['business-role-'],
      read({ title: business, safe_metadata }, word) {
        const news = readNews(roleNews, word, safe_metadata);
        return news && { ...news, business };
      },
      say: ({ business, event }, t) => ({ title: business, preview: t(`local.businessRole.${event}`) }),
      follow: openSection('overview'),
    }),
    noticeKind('productReview', {
      begins: ['product-review-'],
      read({ title: product, resource_id: productId, safe_metadata }, word) {
        const news = readNews(productDecisions, word, safe_metadata);
        return news && productId ? { ...news, product, productId } : undefined;
      },
      say: ({ product, event }, t) => ({ title: product, preview: t(`local.productReview.${event}`) }),
      follow: (shell, { productId: itemId, ...news }) => openSection('products')(shell, { ...news, itemId }),
    }),
    noticeKind('campaignReview', {
      begins: ['campaign-review-'],
      read({ title: campaign, resource_id: campaignId = null, safe_metadata }, word) {
        const news = readNews(campaignDecisions, word, safe_metadata);
        return news && { ...news, campaign, campaignId };
      },
      say: ({ campaign, event }, t) => ({ title: campaign, preview: t(`local.campaignReview.${event}`) }),
      follow: (shell, { campaignId, ...news }) =>
        openSection('campaigns')(shell, { ...news, ...(campaignId && { itemId: campaignId }) }),
    }),
    noticeKind('categoryReview', {
      begins: ['category-review-'],
      read({ title: business, safe_metadata }, word) {
        const news = readNews(decisions, word, safe_metadata);
        return news && { ...news, business };
      },
      say: ({ business, event }, t) => ({ title: business, preview: t(`local.categoryReview.${event}`) }),
      follow: openSection('categories'),
    }),
    noticeKind('profileReview', {
      begins: ['profile-review-'],
      read({ title: business, safe_metadata }, word) {
        const news = readNews(decisions, word, safe_metadata);
        return news && { ...news, business };
      },
      say: ({ business, event }, t) => ({ title: business, preview: t(`local.profileReview.${event}`) }),
      follow: openSection('presentation'),
    }),
  ],
};
