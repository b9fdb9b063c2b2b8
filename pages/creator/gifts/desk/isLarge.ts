import type { GiftRowView } from '../giftRecords.ts';

/** Such a gift can stay on top. */
export const isLarge = ({ tier }: GiftRowView): boolean => tier >= 3;
