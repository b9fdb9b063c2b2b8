import { isWrittenChannelOpen } from '#communities/joined/openChannelKind.ts';
import { reportedKinds } from '#communities/reports/reportedKinds.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { ownProfileSections } from '#people/profile/profilePlaces.ts';
import { communityMain, layers } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { beginWriting } from '#shell/navigation/navigationServices.ts';
import { view } from '#shell/navigation/view.ts';
import { paletteSources, writtenText } from '#shell/surfaces/paletteSources.ts';
import { beginAtEnd } from '#ui/fields/beginAtEnd.ts';
import { messageDraftService } from './composer/messageDraftService.ts';
import { messageStore } from './history/messageStore.ts';
import { savedKinds } from './saved/savedKinds.ts';
import { resumeUnsentMessages } from './sending/resumeUnsentMessages.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    savedMessages: object;
  }
}

export const feature: Feature = {
  name: 'chat',
  shows: [
    view('savedMessages', {
      load: async () => (await import('./saved/SavedMessagesHost.tsx')).SavedMessagesHost,
      route: ['/feed/bookmarks'],
      entry: { key: 'bookmarks', order: 100, icon: 'bookmark', section: 'utility', flag: 'enableSavedMessages' },
    }),
  ],
  provides: [
    provide(writtenText, async () => (await import('./emoji/EmojiText.tsx')).EmojiText),
    provide(beginWriting, () => beginAtEnd(document.querySelector('.composer-input-wrap textarea'))),
  ],
  adds: [
    add(ownProfileSections, 5, {
      name: 'bookmarks',
      load: async () => (await import('./saved/OwnBookmarks.tsx')).OwnBookmarks,
    }),
    add(savedKinds, 10, {
      view: 'savedMessages',
      label: locale => createTranslator('feed', locale)('prototype.messages'),
    }),
    add(paletteSources, 20, async (...search) =>
      (await import('./threads/searchThreads.tsx')).searchThreads(...search),
    ),
    add(communityMain, 10, {
      name: 'channel',
      load: async () => (await import('./screen/ChannelChatHost.tsx')).ChannelChatHost,
      when: isWrittenChannelOpen,
    }),
    add(reportedKinds, 20, {
      targetTypes: ['message'],
      remedy: async () => (await import('./messages/DeleteReportedMessage.tsx')).DeleteReportedMessage,
    }),
    add(layers, 40, {
      name: 'imagePreview',
      load: async () => (await import('./media/ImagePreviewHost.tsx')).ImagePreviewHost,
    }),
  ],
  keeps: [messageStore, messageDraftService],
  start: resumeUnsentMessages,
};
