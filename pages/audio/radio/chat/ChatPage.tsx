import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { ListenerChat } from './ListenerChat.tsx';

/** The chat by itself, also while nobody is on the air. */
export function ChatPage({ station }: { station: Station }) {
  const { t } = radioText.useTexts();
  const { chat } = station;
  const title = station.nameOf('listenerChat') ?? t('section.listenerChat');
  return (
    <Page label={title} aria-busy={!chat}>
      <PageHeader title={title} />
      {chat && <ListenerChat station={station} chat={chat} />}
    </Page>
  );
}
