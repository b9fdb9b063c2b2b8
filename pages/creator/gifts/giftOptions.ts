import type { GiftSettings } from './giftRecords.ts';

const options = [
  ['effectsOnScreen', 'options.large', true],
  ['goalVisible', 'options.goal', true],
  ['hideMessages', 'options.words', false],
  ['hideAmounts', 'options.amounts', false],
  ['hideSupporterList', 'options.supporters', false],
] as const;

/** What viewers see of gifts, each with the change that turns it round. Some are stored as what is hidden. */
export const listGiftOptions = (settings: GiftSettings) =>
  options.map(([name, label, isShownWhen]) => ({
    label,
    isShown: settings[name] === isShownWhen,
    turned: { [name]: !settings[name] } as Partial<GiftSettings>,
  }));
