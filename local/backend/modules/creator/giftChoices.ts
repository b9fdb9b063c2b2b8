/*
 * Lets creators read and change how gifts appear in their streams. An update takes only the values
 * that aren't null, checks them, lays them over the current settings and stores the full row. It
 * then raises the gift revision of each active stream of the creator, which has to come after the
 * save so that viewers read the new values.
 */
import { isThanksTemplate, longestBannedWord, mostBannedWords } from '#creator/gifts/giftChoices.ts';
import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { bool, int, list, text } from '../../core/schema.ts';
import { listActive } from '../live/shares.ts';
import { creator_gift_settings, describeSettings, giftSize, giftTheme, settingsOf } from './giftSettings.ts';
import { tellOfGifts } from './gifts.ts';

/** Without it creators can't choose how gifts are shown. */
export const read_my_gift_settings_v1 = beyond(
  rpc({}, ({ db, me }) => ({
    ok: true,
    ...describeSettings(settingsOf(db, me)),
  })),
);

const refuse = (code: string) => ({ ok: false, code });

/**
 * What isn't given stays. All who watch the creator learn of it at once. Without it creators can't choose how gifts are
 * shown.
 */
export const update_my_gift_settings_v1 = beyond(
  rpc(
    {
      p_gifts_paused: bool.null,
      p_effects_on_screen: bool.null,
      p_effect_sound: bool.null,
      p_effect_size: giftSize.null,
      p_theme: giftTheme.null,
      p_goal_visible: bool.null,
      p_hide_messages: bool.null,
      p_hide_amounts: bool.null,
      p_hide_supporter_list: bool.null,
      p_min_display_kivo: int.null,
      p_banned_words: list(text).null,
      p_auto_thank_template: text.null,
      p_auto_thank_min_kivo: int.null,
    },
    ({ db, me }, given) => {
      const { p_banned_words, p_auto_thank_template, p_min_display_kivo, p_auto_thank_min_kivo } = given;
      // Blank words are dropped before the limits are checked: [' a ', ''] becomes ['a']. Null
      // stays "not given", while an empty list is kept and clears the stored words.
      const words = p_banned_words?.map(word => word.trim()).filter(Boolean);
      if (words && (words.length > mostBannedWords || words.some(({ length }) => length > longestBannedWord)))
        return refuse('BANNED_WORDS_INVALID');
      if (!isThanksTemplate(p_auto_thank_template ?? '')) return refuse('TEMPLATE_REJECTED');
      // A value that wasn't given counts as 1 and passes; 0 and negative numbers are refused.
      if ((p_min_display_kivo ?? 1) < 1 || (p_auto_thank_min_kivo ?? 1) < 1) return refuse('VALIDATION_ERROR');
      // Only null is filtered out, so false and 0 survive as real values. The `?? null` is needed
      // because words is undefined when not given, and undefined would pass the filter.
      const changes = Object.entries({ ...given, p_banned_words: words ?? null }).filter(([, value]) => value !== null);
      // p_theme becomes theme. A new parameter therefore has to be called 'p_' plus the exact name
      // of its column.
      const named = Object.fromEntries(changes.map(([name, value]) => [name.slice('p_'.length), value]));
      db(creator_gift_settings).upsert({ ...settingsOf(db, me), ...named });
      for (const share of listActive(db)) if (share.broadcaster_user_id === me) tellOfGifts(db, share);
      return { ok: true };
    },
  ),
);
