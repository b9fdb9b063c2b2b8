import { type AudioPlayerTexts, audioPlayerResources } from '#i18n/locales/audioPlayerResources.ts';
import { createLateTexts } from '#i18n/translation/createLateTexts.ts';

export const audioPlayerText = createLateTexts<AudioPlayerTexts>('audioPlayer', audioPlayerResources);
