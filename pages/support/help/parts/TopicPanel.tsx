/*
 * Draws the list of topics with its search field. It keeps no state of its own: the search text,
 * the matching topics and the shown one come in as props, and typing or picking goes out through
 * callbacks. The groups and their order come from the full list, cut down to what matches.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { helpSupportCopy } from '../../texts/helpSupportCopy.ts';
import { type HelpTopic, type HelpTopicId, helpTopics } from '../helpTopics.ts';

interface TopicPanelProps {
  /**
   * Has to hold the very objects of `helpTopics`, since they are compared by identity: copies
   * would leave the list empty. Their order makes no difference here.
   */
  topics: readonly HelpTopic[];
  /**
   * Undefined when nothing matches. No row is marked as current then.
   */
  shownId: HelpTopicId | undefined;
  search: string;
  onSearch: (search: string) => void;
  onOpen: (id: HelpTopicId) => void;
}

export function TopicPanel({ topics, shownId, search, onSearch, onOpen }: TopicPanelProps) {
  const { t } = helpSupportCopy.useTexts();
  const { t: tWindow } = useTranslation('navigation');
  // Groups that the search has emptied are dropped before they are drawn, and taking the key from
  // a group's first topic relies on that.
  return (
    <Panel label={t('topics')} className="support-topics">
      <h2>{tWindow('nav.helpSupport.label')}</h2>
      <SearchInput placeholder={t('search')} value={search} onChange={onSearch} />
      <PathNav label={t('topics')} next="page">
        <ScrollArea overlay>
          {helpTopics
            .map(group => group.filter(topic => topics.includes(topic)))
            .filter(group => group.length)
            .map(group => (
              <div key={group[0]!.id} className="support-topic-group">
                {group.map(({ id, icon }) => (
                  <ListRow
                    key={id}
                    start={<Icon name={icon} filled={id === shownId} />}
                    title={t(`topic.${id}.title`)}
                    detail={t(`topic.${id}.summary`)}
                    current={id === shownId}
                    onClick={() => onOpen(id)}
                  />
                ))}
              </div>
            ))}
          {!topics.length && <p className="support-no-topic">{t('noMatch')}</p>}
        </ScrollArea>
      </PathNav>
    </Panel>
  );
}
