import { type SubmitEvent, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { formatMinorUnits } from '#i18n/translation/minorUnits.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { publicPage } from '#shell/links/publicPage.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { channelSubscriptionService } from '../channelSubscriptionService.ts';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import {
  creatorShare,
  estimateSubscriptionEarnings,
  isRising,
  parsePriceInput,
  type SubscriptionTier,
  type TierPrices,
} from '../subscriptionPrices.ts';
import type { PricingTier, PublisherPricing } from '../subscriptionRecords.ts';
import './OfferForm.css';

interface OfferFormProps {
  offer: PublisherPricing;
  onSaved(saved: PublisherPricing): void;
  /** The offer has changed meanwhile, or what it takes. */
  onOutdated(): void;
}

/** Prices include the tax of the country whose currency they are in. */
const cuts = { share: creatorShare, includedRate: 2_000, feeRate: 0 };
const outdated = ['CHANNEL_PRICE_COOLDOWN', 'CHANNEL_OFFER_INELIGIBLE'];

const isFixed = ({ nextChangeAt }: PricingTier) => Date.parse(nextChangeAt ?? '') > serverClock.now();
const fits = ({ minMinor, maxMinor }: PricingTier, price: number | undefined): price is number =>
  price !== undefined && price >= minMinor && price <= maxMinor;

/** What the person asks of those who want to support their channel. */
export function OfferForm({ offer, onSaved, onOutdated }: OfferFormProps) {
  const { t, locale } = channelSubscriptionText.useTexts();
  const shell = useShell();
  const [typed, setTyped] = useState<Partial<Record<SubscriptionTier, string>>>({});
  const [accepts, setAccepts] = useState(false);
  const [isPressed, setPressed] = useState(false);
  const [isSaving, setSaving] = useState(false);
  const { tiers, status, enabled, eligible, publisherActive, requirements } = offer;

  const isOpen = publisherActive && status !== 'suspended';
  const lacksTerms = requirements.some(({ key, met }) => key === 'terms' && !met);
  const hasAllElse = requirements.every(({ key, met }) => key === 'terms' || met);
  const isRunning = status === 'active' || status === 'grace';
  const mayChange = isOpen && (isRunning || eligible || (accepts && hasAllElse));
  if (!enabled && !(isOpen && (eligible || hasAllElse))) return null;

  const write = (minor: number) => writeMoney({ currency: 'TRY', minor }, locale);
  const textOf = ({ tier, priceMinor }: PricingTier) => typed[tier] ?? formatMinorUnits(priceMinor, 'TRY', locale);
  const chosen = tiers.map(one => ({ ...one, price: parsePriceInput(textOf(one)) }));
  const areFitting = chosen.every(one => fits(one, one.price));
  const prices = Object.fromEntries(chosen.map(({ tier, price }) => [tier, price])) as TierPrices;
  const isOutOfOrder = areFitting && !isRising(prices);

  async function save(event: SubmitEvent) {
    event.preventDefault();
    setPressed(true);
    if (isSaving || !mayChange || !areFitting || isOutOfOrder) return;
    const question = { title: t('offer.raiseTitle'), body: t('offer.raiseBody'), verb: t('offer.save') };
    const isRaised = enabled && tiers.some(({ tier, priceMinor }) => prices[tier] > priceMinor);
    if (isRaised && !(await askToConfirm(shell, { ...question, refusal: t('cancel') }))) return;
    setSaving(true);
    const answer = await channelSubscriptionService.setPublisherPricing(prices, accepts);
    setSaving(false);
    if (answer.ok) {
      onSaved(answer.data);
      setAccepts(false);
      pushToast(t('offer.saved'), 'success');
    } else {
      pushFailure(answer.error, 'subscriptionChange');
      if (!outdated.includes(answer.error.code)) return;
      onOutdated();
    }
    setTyped({});
    setPressed(false);
  }

  function explain(tier: PricingTier, price: number | undefined) {
    const range = `${write(tier.minMinor)} – ${write(tier.maxMinor)}`;
    const date = isFixed(tier) && dateTimeService.formatEventDay(tier.nextChangeAt!);
    const estimate = fits(tier, price) && write(estimateSubscriptionEarnings(price, cuts));
    return [range, estimate && t('offer.estimate', { amount: estimate }), date && t('offer.availableAt', { date })]
      .filter(Boolean)
      .join(' · ');
  }
  return (
    <Form className="creator-prices" onSubmit={event => void save(event)}>
      {chosen.map(one => (
        <Field
          key={one.tier}
          label={`K${one.tier}`}
          hint={explain(one, one.price)}
          error={
            isPressed &&
            !fits(one, one.price) &&
            t('offer.invalidPrice', { min: write(one.minMinor), max: write(one.maxMinor) })
          }
        >
          <TextInput
            inputMode="decimal"
            maxLength={12}
            disabled={!mayChange || isSaving || isFixed(one)}
            value={textOf(one)}
            end="TRY"
            onChange={text => setTyped(last => ({ ...last, [one.tier]: text }))}
          />
        </Field>
      ))}
      <p>{t('offer.estimateHelp')}</p>
      {isPressed && isOutOfOrder && <Notice tone="warning">{t('offer.priceOrder')}</Notice>}
      {isOpen && lacksTerms && (
        <div className="creator-prices-terms">
          <Checkbox label={t('offer.accept')} checked={accepts} disabled={isSaving} onChange={setAccepts} />
          <Button kind="quiet" size="s" onClick={() => openOutside(publicPage('/legal/creator-program', locale))}>
            {t('offer.agreement')}
          </Button>
        </div>
      )}
      {isOpen && (
        <Button type="submit" kind="primary" busy={isSaving} disabled={!mayChange}>
          {t(enabled ? 'offer.save' : 'offer.enable')}
        </Button>
      )}
    </Form>
  );
}
