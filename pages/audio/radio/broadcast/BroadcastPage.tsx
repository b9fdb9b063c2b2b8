import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { AudioArticle } from '../../frame/AudioArticle.tsx';
import { openSection } from '../parts/radioPlace.ts';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { BroadcastHeadline } from './BroadcastHeadline.tsx';
import { HostTools } from './HostTools.tsx';
import { Listeners } from './Listeners.tsx';

export interface BroadcastProps {
  station: Station;
  broadcast: RadioSession;
}

/** One broadcast: planned, on the air or over. Hosts take it there and look after who listens. */
export function BroadcastPage({ station, broadcast }: BroadcastProps) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  const { title, description, communityId, status } = broadcast;
  const { isHost } = station;
  return (
    <AudioArticle
      title={title}
      back={t('broadcast.back')}
      onBack={() => void openSection(shell, communityId, 'live')}
      actions={isHost && <HostTools station={station} broadcast={broadcast} />}
    >
      <BroadcastHeadline station={station} broadcast={broadcast} />
      {description && <p className="audio-about">{renderLinkedText(description)}</p>}
      {isHost && status === 'live' && <Listeners station={station} broadcast={broadcast} />}
    </AudioArticle>
  );
}
