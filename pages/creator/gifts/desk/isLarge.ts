import type { ReceivedGift } from '../giftRecords.ts';

/** Such a gift can stay on top. */
export const isLarge = ({ tier }: ReceivedGift): boolean => tier >= 3;
