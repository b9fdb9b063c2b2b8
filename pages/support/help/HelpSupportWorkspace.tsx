/*
 * Lays out the help screen: a searchable list of topics, the article of the one that is shown, and
 * the ways to get support. Which topic is wanted comes in with the place that was navigated to,
 * while the search text is local state, and each render settles both into one list and one shown
 * topic. The list answers through callbacks: typing changes the state, and opening a topic
 * navigates, so the choice comes back as a prop.
 */
import { useState } from 'react';
import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside, Page } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { SupportActions } from '../contact/SupportActions.tsx';
import { helpSupportCopy } from '../texts/helpSupportCopy.ts';
import { findTopics } from './findTopics.ts';
import { HelpArticle } from './parts/HelpArticle.tsx';
import { TopicPanel } from './parts/TopicPanel.tsx';
import './HelpSupportWorkspace.css';

/** What people read when they are stuck, and beside it the way to those who help. */
export function HelpSupportWorkspace({ topic: wanted = 'getting-started' }: PlaceOf<'support'>) {
  const { t } = helpSupportCopy.useTexts();
  const { t: tWindow } = useTranslation('navigation');
  const texts = useUiTexts();
  const { navigation } = useShell();
  // Whatever isn't plainly 'offline' counts as connected, for the tag as well as for the actions.
  const isOnline = useAppConnectivity() !== 'offline';
  const isNarrow = useStoreValue(isAsideOverPage);
  const [search, setSearch] = useState('');
  const topics = findTopics(t, search);
  // The search may have filtered out the wanted topic, or its id may belong to no topic, since a
  // place takes any string. The first match then stands in. This is undefined only when a search
  // matches nothing, because an empty search gives back all topics.
  const shown = topics.find(({ id }) => id === wanted) ?? topics[0];
  // Goes either into the page or into the aside, never both. A switch between the two mounts it
  // anew, which drops any state it keeps in itself.
  const actions = <SupportActions isOnline={isOnline} />;

  return (
    <>
      <TopicPanel
        topics={topics}
        shownId={shown?.id}
        search={search}
        onSearch={setSearch}
        onOpen={topic => void navigation.open({ view: 'support', topic })}
      />
      <Page
        ref={takeLostFocus}
        tabIndex={-1}
        label={tWindow('nav.helpSupport.label')}
        className="support-help help-center"
      >
        <PageHeader
          title={shown ? t(`topic.${shown.id}.title`) : tWindow('nav.helpSupport.label')}
          actions={
            <Tag role="status" size="m" tone={isOnline ? 'success' : 'warning'}>
              {t(isOnline ? 'connected' : 'offline')}
            </Tag>
          }
        />
        <ScrollArea>
          <div className="support-help-page">
            <div aria-live="polite">
              {shown ? (
                <HelpArticle topic={shown} />
              ) : (
                <EmptyRoom scene="telescope" title={t('resetSearch')} verb={texts.clear} onAct={() => setSearch('')} />
              )}
            </div>
            {isNarrow && <section aria-label={t('actions')}>{actions}</section>}
          </div>
        </ScrollArea>
      </Page>
      {!isNarrow && (
        <Aside label={t('actions')} className="support-help-aside">
          <ScrollArea>{actions}</ScrollArea>
        </Aside>
      )}
    </>
  );
}
