import { type ReactNode, useMemo } from 'react';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listWorkspaceChannels } from '#communities/joined/workspaceChannels.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { communityUnread } from '#communities/unread/communityUnread.ts';
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import './useMissed.css';

interface Missed {
  /** Says where something is unread, as a part of a sentence. */
  readonly text: string;
  /** Draws a sentence with this text in it, or the text alone. Its names lead to what they name. */
  draw(sentence?: string): ReactNode;
}

/** More names than these make no sentence. */
const mostNames = 3;
/** Stands before and after each name that leads somewhere. */
const edge = '\n';

/** What others have written in the person's communities meanwhile. Undefined when all of it is read. */
export function useMissed(): Missed | undefined {
  const { t, locale } = useTranslation('feed');
  const shell = useShell();
  const unreadIds = useStoreValue(shell.use(communityUnread), ({ unreadChannelIds }) => unreadChannelIds);
  /** After a holiday there may be thousands. */
  const unread = useMemo(() => new Set(unreadIds), [unreadIds]);
  const communities = useStoreValue(shell.use(communityStore), all =>
    all.filter(one => isCommunityKindEnabled(one.kind) && listWorkspaceChannels(one).some(({ id }) => unread.has(id))),
  );
  if (!communities.length) return undefined;

  const found = communities.map(community => {
    const channels = listWorkspaceChannels(community).filter(({ id }) => unread.has(id));
    const go = (channelId: string) => () => void openCommunity(shell, community.id, channelId);
    const first = channels.find(({ mentions }) => mentions) ?? channels[0]!;
    return {
      place: { id: community.id, name: community.name, go: go(first.id) },
      channels: channels.map(({ id, name }) => ({ id, name: `#${name}`, go: go(id) })),
    };
  });
  const [{ channels }] = found as [(typeof found)[0]];
  const named = found.length === 1 && channels.length <= mostNames ? channels : found.map(({ place }) => place);
  const everywhere = {
    id: 'everywhere',
    name: t('home.greeting.channels'),
    go: () => void shell.navigation.open('communityHub'),
  };
  const places = named.length <= mostNames ? named : [everywhere];

  const language = getUiLanguageTag(locale);
  const names = new Intl.ListFormat(language).format(places.map(({ name }) => edge + name + edge));
  const text = places === named ? t('home.greeting.channelsNamed', { places: names }) : names;
  const alone = text.replace(/^\n?\p{L}/u, first => first.toLocaleUpperCase(language));
  return {
    text,
    draw: (sentence = alone) =>
      sentence.split(edge).map((piece, at) => {
        const place = places[(at - 1) / 2];
        if (!place) return piece;
        return (
          <button key={place.id} type="button" className="feed-missed" onClick={place.go}>
            {piece}
          </button>
        );
      }),
  };
}
