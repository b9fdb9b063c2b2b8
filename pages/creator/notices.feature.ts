/*
 * Teaches the inbox four kinds of notices for creators: news of applications, thanks for gifts,
 * the status of a channel and a new price. Each kind names the beginnings it answers to, reads a
 * stored notice into typed facts and says them in the person's language. `follow` is given for
 * applications alone. The facts are declared on the inbox's own interface, so what `read` returns
 * and what `say` takes are checked against each other.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import {
  type ChannelPriceNotice,
  type ChannelStatusNotice,
  readPriceNotice,
  readStatusNotice,
} from './subscriptions/readChannelNotice.ts';

/**
 * `as const` keeps the exact words, from which the types below are made. They are parts of text
 * keys too, so a new word here needs its `local.application` text.
 */
const programs = ['creator', 'partner', 'business'] as const;
/** More is asked for, it is decided, or there is something to talk about. */
const applicationNews = ['asked', 'renew', 'approved', 'declined', 'offered', 'agreed', 'written'] as const;

/**
 * Adds to the interface of the other module. The names have to match those given to `noticeKind`
 * below.
 */
declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    application: { readonly program: (typeof programs)[number]; readonly event: (typeof applicationNews)[number] };
    /** With the creator's own words, if there are any. */
    giftThanks: { readonly actor: string; readonly words: string };
    channelStatus: ChannelStatusNotice;
    channelPrice: ChannelPriceNotice;
  }
}

/** Subscriptions begin and end by the clock of the place where they are paid for. */
const writeDay = (time: string, locale: UiLanguageCode) =>
  new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'medium', timeZone: 'Europe/Istanbul' }).format(
    new Date(time),
  );

export const feature: Feature = {
  name: 'creatorNotices',
  adds: [
    noticeKind('application', {
      begins: ['application-'],
      read(_, words) {
        // From `partner-approved` come `partner` and `approved`; anything after a second dash is
        // ignored.
        const [about, news] = words.split('-');
        const program = programs.find(known => known === about);
        const event = applicationNews.find(known => known === news);
        // One unknown word is enough to make this undefined instead of facts with a gap.
        return program && event && { program, event };
      },
      say: ({ program, event }, t) => ({
        title: t(`local.application.${program}`),
        preview: t(`local.application.${event}`),
      }),
      // News about creators leads to their application whatever has happened. For business only an
      // approval has a page of its own; the rest, and all of partner, ends in the settings.
      follow({ navigation, overlays }, { program, event }) {
        if (program === 'creator') return navigation.open('publisherApplication');
        if (program === 'business' && event === 'approved') return navigation.open('businessOwner');
        overlays.openSettings('Applications');
        return true;
      },
    }),
    noticeKind('giftThanks', {
      begins: ['gift-thanks:'],
      icon: 'gift',
      // The notice's title carries who gives thanks, and its preview their words.
      read: ({ title: actor, preview: words }) => ({ actor, words }),
      // Empty words fall back to a ready sentence, which `??` wouldn't do.
      say: ({ actor, words }, t) => ({ title: actor, preview: words || t('local.giftThanks') }),
    }),
    noticeKind('channelStatus', {
      begins: ['pr186:enabled:', 'pr186:grace:'],
      // The reader always gets a string, even for a notice without a source. Day and event are
      // taken from its result.
      read: ({ source_event_id: source, safe_metadata }) => readStatusNotice(source ?? '', safe_metadata),
      // The event is part of the title's key. Only `grace` has a day to write, so `graceUntil` is
      // used in that branch alone.
      say: (notice, t, locale) => ({
        title: t(`local.channelStatus.${notice.event}.title`),
        preview:
          notice.event === 'grace'
            ? t('local.channelStatus.grace.preview', { date: writeDay(notice.graceUntil, locale) })
            : t('local.channelStatus.enabled.preview'),
        context: t('local.channelStatus.context'),
      }),
    }),
    noticeKind('channelPrice', {
      begins: ['pr186:price:'],
      // The channel's name isn't in the metadata: it is the notice's label and is passed on
      // separately.
      read: ({ source_event_id: source, safe_metadata, context_label: channel }) =>
        readPriceNotice(source ?? '', safe_metadata, channel),
      // The old price brings its own currency, while the new one is always written in `TRY`. A
      // tier of 2 is shown as `K2`.
      say: ({ channel, tier, beforeMinor, beforeCurrency, afterMinor, protectUntil }, t, locale) => ({
        title: t('local.channelPrice.title'),
        preview: t('local.channelPrice.preview', {
          tier: `K${tier}`,
          previous: writeMoney({ currency: beforeCurrency, minor: beforeMinor }, locale),
          current: writeMoney({ currency: 'TRY', minor: afterMinor }, locale),
          date: writeDay(protectUntil, locale),
        }),
        context: channel,
      }),
    }),
  ],
};
