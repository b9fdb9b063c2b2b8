import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Aside } from '#ui/layout/Sheet.tsx';
import { isAsideOverPage } from '#ui/layout/useAsideLayer.ts';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { ListenerChat } from './ListenerChat.tsx';
import './ChatBeside.css';

/** The chat beside what is on the air. In a narrow window it would hide that, and has a page of its own. */
export function ChatBeside({ station }: { station: Station }) {
  const { t } = radioText.useTexts();
  const isOverPage = useStoreValue(isAsideOverPage);
  const { chat } = station;
  if (!chat || isOverPage) return null;
  const title = station.nameOf('listenerChat') ?? t('section.listenerChat');
  return (
    <Aside className="audio-chat-beside" label={title}>
      <h2>{title}</h2>
      <ListenerChat station={station} chat={chat} />
    </Aside>
  );
}
