import { useEffect } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingSession } from '../session/meetingSession.ts';
import { meetingCaptionsService } from './meetingCaptionsService.ts';

/** Hears what becomes of the captions of the person's meeting for as long as the component is there. */
export function useFollowedCaptions(): void {
  const { use } = useShell();
  const { context, canStart } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({ context: session.context, canStart: session.capabilities.canStartCaptions }),
  );
  useEffect(
    () => (context ? use(meetingCaptionsService).activate(context, canStart) : undefined),
    [use, context, canStart],
  );
}
