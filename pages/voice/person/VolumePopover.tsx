import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Slider } from '#ui/choices/Slider.tsx';
import type { Anchor } from '#ui/layers/anchor.ts';
import { Popover } from '#ui/layers/Popover.tsx';
import type { ListeningVolumes } from '../session/voiceOperations.ts';
import { voiceSession } from '../session/voiceSession.ts';
import './VolumePopover.css';

interface VolumePopoverProps {
  person: { readonly identity: string; readonly name: string };
  anchor: Anchor | null;
  onClose: () => void;
  /** Where people read more about it. */
  label?: string;
  title?: string;
  hint?: string;
}

/** How loud the person hears somebody. Nobody else hears a difference. */
export function VolumePopover({ person, anchor, onClose, title, hint, ...named }: VolumePopoverProps) {
  const { service } = useShell().use(voiceSession);
  const { t } = useTranslation('voice');
  const label = named.label ?? t('room.volume', { name: person.name });
  return (
    <Popover anchor={anchor} onClose={onClose} label={label} className="voice-volume">
      {hint && <small>{hint}</small>}
      {service && <VolumeSlider volumes={service} identity={person.identity} label={title ?? label} />}
    </Popover>
  );
}

function VolumeSlider({ volumes, identity, label }: { volumes: ListeningVolumes; identity: string; label: string }) {
  const [volume, setVolume] = useState(() => volumes.getRemoteParticipantVolume(identity));
  function change(next: number) {
    setVolume(next);
    volumes.setRemoteParticipantVolume(identity, next);
  }
  return (
    <Slider label={label} min={0} max={1} step={0.05} format={{ style: 'percent' }} value={volume} onChange={change} />
  );
}
