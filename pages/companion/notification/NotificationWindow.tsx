import { useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { useLent } from '../lending/useLent.ts';
import { MessageCard } from './MessageCard.tsx';
import { conversationNews } from './news.ts';

/** How long a card stays that nobody points at or writes in, in milliseconds. */
const stay = 7_000;

const close = () => void bridge()?.companion?.closeCurrent();

/** Tells of new messages in one conversation beside other programs, without taking the keyboard from them. */
export const NotificationWindow = (props: WindowProps) => (
  <PersonsWindow {...props}>
    <Notification />
  </PersonsWindow>
);

function Notification() {
  const conversationId = new URLSearchParams(location.search).get('conversationId') ?? '';
  const { standing, act } = useLent(conversationNews, conversationId);
  const [isHeld, setHeld] = useState(false);
  const news = standing.status === 'there' ? standing.state : undefined;
  const newest = news?.messages.at(-1)?.id;
  const isOver = standing.status === 'gone' || (news !== undefined && newest === undefined);
  useEffect(() => {
    if (isOver) close();
  }, [isOver]);
  // Each new message begins the time again.
  useEffect(() => {
    const timer = !isHeld && newest ? setTimeout(close, stay) : undefined;
    return () => clearTimeout(timer);
  }, [isHeld, newest]);

  async function open() {
    await bridge()?.companion?.openWindow({ type: 'chat', conversationId });
    close();
  }
  if (!news || isOver) return null;
  return (
    <MessageCard
      conversationId={conversationId}
      news={news}
      onHold={setHeld}
      onOpen={() => void open()}
      onClose={close}
      onReply={async text => {
        const answer = await act('reply', text);
        const wasSent = answer.ok && answer.data;
        if (wasSent) close();
        return wasSent;
      }}
    />
  );
}
