import type { ServiceError } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** Why somebody couldn't be rung. Nobody learns more than that they can't be. */
export const explainRefusedRing = ({ status }: ServiceError): string =>
  createTranslator(
    'voice',
    localizationService.getLanguage(),
  )(status === 403 ? 'notice.inviteDenied' : 'notice.inviteUnavailable');
