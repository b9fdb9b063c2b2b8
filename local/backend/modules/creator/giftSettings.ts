/*
 * Holds each creator's gift settings and the values that apply until some are saved. Readers go
 * through settingsOf, which returns the stored row or a full set of defaults, so they never deal
 * with a missing one. describeSettings turns that row into the names the client reads.
 */
import { type GiftSize, type GiftTheme, giftSizes, giftThemes } from '#creator/gifts/giftChoices.ts';
import type { Database } from '../../core/database.ts';
import { bool, int, list, oneOf, type Row, table, text, uuid } from '../../core/schema.ts';

export const giftTheme = oneOf<GiftTheme>(...giftThemes);
export const giftSize = oneOf<GiftSize>(...giftSizes);

/** How creators want their gifts. */
export const creator_gift_settings = table({
  creator_id: uuid.pk.refs('profiles', 'cascade'),
  gifts_paused: bool,
  effects_on_screen: bool,
  effect_sound: bool,
  effect_size: giftSize,
  theme: giftTheme,
  goal_visible: bool,
  hide_messages: bool,
  hide_amounts: bool,
  hide_supporter_list: bool,
  /** Smaller gifts count, but don't stand in the creator's list. */
  min_display_kivo: int,
  banned_words: list(text),
  /** Empty for a creator who thanks everybody in person. */
  auto_thank_template: text,
  auto_thank_min_kivo: int,
});

/**
 * The type demands a value for every column but creator_id, so a new setting doesn't compile until
 * its default is given here.
 */
const usual: Omit<Row<typeof creator_gift_settings>, 'creator_id'> = {
  gifts_paused: false,
  effects_on_screen: true,
  effect_sound: false,
  effect_size: 'medium',
  theme: 'classic',
  goal_visible: true,
  hide_messages: false,
  hide_amounts: false,
  hide_supporter_list: false,
  min_display_kivo: 1,
  banned_words: [],
  auto_thank_template: '',
  auto_thank_min_kivo: 1,
};

/**
 * Reading stores nothing; a row appears only with an upsert. The defaults are spread one level
 * deep, so creators without a row share the same banned_words array, and callers must not change
 * it in place.
 */
export const settingsOf = (db: Database, creator_id: string): Row<typeof creator_gift_settings> =>
  db(creator_gift_settings).get(creator_id) ?? { creator_id, ...usual };

/** As their owner reads them. */
export const describeSettings = (settings: Row<typeof creator_gift_settings>) => ({
  giftsPaused: settings.gifts_paused,
  effectsOnScreen: settings.effects_on_screen,
  effectSound: settings.effect_sound,
  effectSize: settings.effect_size,
  theme: settings.theme,
  goalVisible: settings.goal_visible,
  hideMessages: settings.hide_messages,
  hideAmounts: settings.hide_amounts,
  hideSupporterList: settings.hide_supporter_list,
  minDisplayKivo: settings.min_display_kivo,
  bannedWords: settings.banned_words,
  autoThankTemplate: settings.auto_thank_template,
  autoThankMinKivo: settings.auto_thank_min_kivo,
});
