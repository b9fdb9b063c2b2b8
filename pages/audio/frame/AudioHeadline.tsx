import { type ReactNode, use } from 'react';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { Button } from '#ui/controls/Button.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { RadioSession } from '../catalogue/audioRecords.ts';
import { AudioCover } from './AudioCover.tsx';
import './AudioHeadline.css';

interface AudioHeadlineProps {
  audio: Pick<RadioSession, 'id' | 'title' | 'coverUrl'>;
  hostId: string;
  /** Stands for somebody whom the reader doesn't know. */
  unknownHost: string;
  /** Whoever speaks live also shows what they are up to. */
  showsStatus?: boolean;
  /** Below the host. */
  facts: ReactNode;
  /** What people do with it. */
  children: ReactNode;
}

/** Heads the page of an episode or a broadcast. */
export function AudioHeadline({ audio, hostId, unknownHost, showsStatus, facts, children }: AudioHeadlineProps) {
  const shell = useShell();
  const host = findPerson(shell, hostId);
  return (
    <header className="audio-headline">
      <AudioCover audio={audio} large />
      <div>
        <h2 aria-level={2 - use(HeadingLift)}>{audio.title}</h2>
        {host ? (
          <Button kind="quiet" size="s" onClick={event => shell.overlays.openProfile(host, pointBeside(event))}>
            <MemberAvatar member={host} size={24} imageAlt="" />
            {host.displayName}
            {showsStatus && host.statusText && <small>{host.statusText}</small>}
          </Button>
        ) : (
          <small>{unknownHost}</small>
        )}
        {facts}
        <footer>{children}</footer>
      </div>
    </header>
  );
}
