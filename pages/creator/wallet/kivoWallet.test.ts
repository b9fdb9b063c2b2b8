import { expect, test } from 'vitest';
import { readWallet } from './kivoWallet.ts';

const whole = { locked: false, purchasedAvailable: 120, bonusAvailable: 30, nearestSubscriptionExpiry: null };

test.each([
  [whole, { locked: false, purchased: 120, bonus: 30, bonusEndsAt: null }],
  [
    { ...whole, nearestSubscriptionExpiry: 'soon' },
    { locked: false, purchased: 120, bonus: 30, bonusEndsAt: null },
  ],
  [{ ...whole, purchasedAvailable: '120' }, undefined],
  [{ ...whole, bonusAvailable: -1 }, undefined],
  [{ ...whole, locked: undefined }, undefined],
  [null, undefined],
])('a wallet of %j names no balance that it doesn’t know', (reply, wallet) =>
  expect(readWallet(reply)).toEqual(wallet),
);
