import { Select } from '#ui/fields/Select.tsx';
import { channelSubscriptionText } from '../channelSubscriptionText.ts';
import { type SubscriptionTier, subscriptionTiers } from '../subscriptionPrices.ts';

interface TierSelectProps {
  value: SubscriptionTier;
  /** Of whom or what, where several stand below each other. */
  of?: string;
  disabled?: boolean;
  onChange(tier: SubscriptionTier): void;
}

export function TierSelect({ value, of, disabled, onChange }: TierSelectProps) {
  const { t } = channelSubscriptionText.useTexts();
  return (
    <Select
      aria-label={of ? `${t('tier')}: ${of}` : t('tier')}
      disabled={disabled}
      value={String(value)}
      options={subscriptionTiers.map(tier => ({ value: String(tier), label: `K${tier}` }))}
      onChange={chosen => onChange(subscriptionTiers.find(tier => String(tier) === chosen) ?? value)}
    />
  );
}
