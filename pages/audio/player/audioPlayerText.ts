import { type AudioPlayerTexts, audioPlayerResources } from '#i18n/locales/audioPlayerResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';

export const audioPlayerText = await loadLateTexts<AudioPlayerTexts>('audioPlayer', audioPlayerResources);
