import { type KeyboardEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import './PlainComposer.css';

interface PlainComposerProps {
  channelName: string;
  /** Answers whether the message is on its way; else the text stays. */
  onSend(text: string): boolean;
}

/** Writes messages of nothing but text. */
export function PlainComposer({ channelName, onSend }: PlainComposerProps) {
  const { t } = useTranslation('messaging');
  const [text, setText] = useState('');
  const body = text.trim();
  const send = () => {
    if (body && onSend(body)) setText('');
  };
  function sendOnEnter(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return;
    event.preventDefault();
    send();
  }
  return (
    <div className="chat-composer composer-input-wrap">
      <textarea
        rows={1}
        value={text}
        aria-label={t('channel.composerAria')}
        placeholder={t('channel.composerPlaceholder', { channel: channelName })}
        onChange={event => setText(event.target.value)}
        onKeyDown={sendOnEnter}
      />
      <IconButton className="send-button" icon="send" label={t('companion.send')} disabled={!body} onClick={send} />
    </div>
  );
}
