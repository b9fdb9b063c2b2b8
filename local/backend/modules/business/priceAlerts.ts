import { resolveProductConfiguration } from '#business/product/resolveProductConfiguration.ts';
import type { ShownProduct } from '#business/product/shownProduct.ts';
import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, every, rpc } from '../../core/module.ts';
import { bool, fail, id, int, json, table, text, uuid } from '../../core/schema.ts';
import { notify } from '../notifications/notifications.ts';
import { findPublicProduct } from './findPublicProduct.ts';
import { linkToProduct } from './linkToProduct.ts';
import { describeContent } from './products.ts';
import { answerPerson } from './replies.ts';
import { findShown, shownColumn } from './shownProducts.ts';
import { asked, checkSession } from './teams.ts';
import { writeOnce } from './writeOnce.ts';

interface Price {
  readonly amountMinor: number;
  readonly currency: string;
}

/** Who wants to hear when which variant of a product gets cheaper in which country. */
export const business_product_price_alerts = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  product_id: uuid.refs('business_products', 'cascade'),
  variant_id: uuid.null,
  country_code: text.null,
  enabled: bool,
  version: int,
  /** What it cost when somebody last looked. */
  price: json<Price>().null,
});

/** Null unless the business names one exact price. */
function priceOf(
  product: ReturnType<typeof findPublicProduct>,
  variantId: string | null,
  countryCode: string | null,
): Price | null {
  const offer =
    product && resolveProductConfiguration(describeContent(product.revision), variantId, countryCode)?.offer;
  if (offer?.priceDisplayMode !== 'fixed_price' || offer.amountMinor === null) return null;
  return { amountMinor: offer.amountMinor, currency: offer.currency };
}

const keyOf = ({ productId: product_id, variantId: variant_id, countryCode: country_code }: ShownProduct) => ({
  product_id,
  variant_id,
  country_code,
});

type Applied = { readonly requestId: string; readonly enabled: boolean; readonly version: string };

function describe(ctx: Ctx, target: ShownProduct, applied: Applied | null) {
  const alert = ctx.db(business_product_price_alerts).find({ user_id: ctx.me, ...keyOf(target) });
  const product = findPublicProduct(ctx.db, target.productId);
  return answerPerson(ctx, 'businessProductPriceAlerts', {
    kind: 'product_price_alert',
    target,
    applied,
    availability: priceOf(product, target.variantId, target.countryCode) ? 'available' : 'unavailable',
    subscription: { enabled: alert?.enabled ?? false, version: String(alert?.version ?? 0) },
  });
}

export const get_business_product_price_alert_v1 = rpc({ target: shownColumn, ...asked }, (ctx, args) => {
  checkSession(ctx, args);
  findShown(ctx, args.target);
  return describe(ctx, args.target, null);
});

const change = { target: shownColumn, target_enabled: bool, target_expected_version: text, target_request_id: uuid };

export const set_business_product_price_alert_v1 = rpc({ ...change, ...asked }, (ctx, args) => {
  checkSession(ctx, args);
  const { db, me: user_id } = ctx;
  const { target, target_enabled: enabled, target_request_id: requestId } = args;
  const version = writeOnce(ctx, args, () => {
    const key = { user_id, ...keyOf(target) };
    const known = db(business_product_price_alerts).find(key);
    if (String(known?.version ?? 0) !== args.target_expected_version) fail('VERSION_CONFLICT', '40001');
    const price = priceOf(enabled ? findShown(ctx, target) : undefined, target.variantId, target.countryCode);
    if (enabled && !price) fail('PRODUCT_UNAVAILABLE');
    const version = (known?.version ?? 0) + 1;
    if (known) db(business_product_price_alerts).update({ id: known.id }, { enabled, version, price });
    else db(business_product_price_alerts).insert({ ...key, enabled, version, price });
    return version;
  });
  return describe(ctx, target, { requestId, enabled, version: String(version) });
});

/** Businesses change prices in many ways. People hear of each drop once, and of nothing else. */
export function tellOfCheaperProducts(db: Database): void {
  for (const alert of db(business_product_price_alerts).where({ enabled: true })) {
    const { id, user_id: recipient_id, product_id, variant_id: variantId, country_code: countryCode, price } = alert;
    const product = findPublicProduct(db, product_id);
    const now = priceOf(product, variantId, countryCode);
    if (!product || !now || (now.amountMinor === price?.amountMinor && now.currency === price.currency)) continue;
    db(business_product_price_alerts).update({ id }, { price: now });
    if (price?.currency !== now.currency || now.amountMinor >= price.amountMinor) continue;
    const { business, revision } = product;
    notify(db, {
      recipient_id,
      notification_type: 'product_price_dropped',
      category: 'system',
      actor_id: null,
      title: revision.content.name,
      preview: 'The price has dropped.',
      context_kind: 'product',
      context_label: business.display_name,
      deep_link: linkToProduct(product, { variantId, countryCode }),
      source_event_id: `price-dropped:${id}:${revision.id}`,
      // Without it the notice says only that a product costs less.
      safe_metadata: beyond({
        amount_minor: now.amountMinor,
        before_minor: price.amountMinor,
        currency: now.currency,
      }),
    });
  }
}

export const followPrices = every(5_000, ({ db }) => db.transaction(() => tellOfCheaperProducts(db)));
