import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findTimeZone } from '#core/values/zonedTime.ts';
import { ensureLocaleResources } from '#i18n/locales/localeResources.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { rewardCopy, rewardRuleLabel } from '#people/records/rewardCopy.ts';
import type { LocalNotificationCopy, RenderedNotificationCopy } from './notificationItem.ts';

/** Empty where the page has no words: then the texts count that the backend wrote. */
const noCopy: RenderedNotificationCopy = { title: '', preview: '', context: '', desktopBody: '' };

const bodies = {
  requested: 'desktop.friendRequestReceived.body',
  accepted: 'desktop.friendRequestAccepted.body',
} as const;

/** Whole days are told by their date, in the time zone for which they were planned. */
export const writeEventStart = (startsAt: string, timeZone: string | undefined, locale?: UiLanguageCode): string =>
  timeZone
    ? dateTimeService.formatEventDay(startsAt, { timeZone: findTimeZone(timeZone), ...(locale && { locale }) })
    : dateTimeService.formatCompactDateTime(startsAt, locale && { locale });

/** Says it in a language whose texts are loaded, else in English. */
export function formatLocalNotificationCopy(
  copy: LocalNotificationCopy,
  locale: UiLanguageCode = 'en',
): RenderedNotificationCopy {
  const t = createTranslator('notifications', locale);
  const say = (title: string, preview: string, context: string, desktopBody = preview) => ({
    title,
    preview,
    context,
    desktopBody,
  });
  switch (copy.kind) {
    case 'friend': {
      const { event, actor } = copy;
      return say(
        actor || t(`local.friends.${event}.title`),
        // Under a name, nobody has to be called somebody.
        t(actor ? bodies[event] : `local.friends.${event}.preview`),
        t('local.friends.context'),
        t(`local.friends.${event}.desktop`),
      );
    }
    case 'follow':
      return say(copy.actor, t('local.follow.preview'), t('local.friends.context'));
    case 'live':
      return say(copy.actor, t('desktop.liveNow.body'), copy.stream);
    case 'followRequest':
      return say(copy.actor, t(`local.followRequest.${copy.event}`), t('local.followRequest.context'));
    case 'plannedEvent': {
      const time = writeEventStart(copy.startsAt, copy.timeZone, locale);
      return say(copy.title, t(`local.event.${copy.event}`, { time, venue: copy.venue ?? '' }), copy.place);
    }
    case 'membership':
      return say(
        copy.about,
        t(`local.membership.${copy.event}`, {
          time: copy.until ? dateTimeService.formatCompactDateTime(copy.until, { locale }) : '',
          reason: copy.reason ?? '',
        }),
        '',
      );
    case 'missedCall':
      return say(copy.about, t(copy.isVideo ? 'local.missedCall.video' : 'local.missedCall.voice'), copy.place);
    case 'application':
      return say(t(`local.application.${copy.program}`), t(`local.application.${copy.event}`), '');
    case 'hiddenText':
      return say(copy.place, t('local.hiddenText', { text: copy.text }), '');
    case 'moderationAppeal':
      return say(t('local.moderationAppeal.title'), t(`local.moderationAppeal.${copy.outcome}`), '');
    case 'priceDrop': {
      const price = createMoneyFormat(copy.currency, locale).write(copy.amountMinor);
      return say(copy.product, t('local.priceDrop', { price }), copy.business);
    }
    case 'productReview':
      return say(copy.product, t(`local.productReview.${copy.event}`), '');
    case 'businessRole':
      return say(copy.business, t(`local.businessRole.${copy.event}`), '');
    case 'categoryReview':
    case 'profileReview':
      return say(copy.business, t(`local.${copy.kind}.${copy.event}`), '');
    case 'campaignReview':
      return say(copy.campaign, t(`local.campaignReview.${copy.event}`), '');
    case 'productQuestion':
      return say(copy.actor, t('local.productQuestion', { product: copy.product }), copy.business);
    case 'giftThanks':
      return say(copy.actor, copy.words || t('local.giftThanks'), '');
    case 'secretInvite':
      return say(
        t('local.secretInvite.title'),
        t('local.secretInvite.preview'),
        copy.community,
        t('local.secretInvite.title'),
      );
    case 'businessInvitation':
      return say(copy.actor, t('local.businessInvitation', { business: copy.business }), '');
    case 'meeting': {
      const { event, room } = copy;
      const place = room && room !== 'Meeting' ? room : t('local.meeting.context');
      return say(t(`local.meeting.waiting.${event}.title`), t(`local.meeting.waiting.${event}.preview`), place);
    }
    case 'radio': {
      const { event, show, startsAt } = copy;
      const time = dateTimeService.formatCompactDateTime(startsAt, { locale });
      return say(
        t(`local.radio.${event}.title`),
        t(`local.radio.${event}.preview`, { show, time }),
        t('local.radio.context'),
      );
    }
    case 'reward': {
      const { won, revoked, history, settings } = rewardCopy(locale);
      return copy.revoked ? say(revoked, history, settings) : say(won, rewardRuleLabel(copy.rule, locale), settings);
    }
    default:
      return noCopy;
  }
}

/** For notices that the page makes up itself and has to store in words. */
export async function renderLocalNotificationCopy(
  copy: LocalNotificationCopy,
  locale: UiLanguageCode,
): Promise<RenderedNotificationCopy> {
  await ensureLocaleResources(locale);
  return formatLocalNotificationCopy(copy, locale);
}
