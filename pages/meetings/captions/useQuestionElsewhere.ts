import { useEffect } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { meetingCaptionsService } from './meetingCaptionsService.ts';
import { useFollowedCaptions } from './useFollowedCaptions.ts';

/**
 * The others wait for the answer of whoever has put the meeting aside, so the question comes to them. Closing it is no
 * answer: it stands in the meeting when they come back.
 */
export function useQuestionElsewhere(): void {
  const shell = useShell();
  const { t } = useTranslation('voice');
  useFollowedCaptions();
  const isAsked = useShellValue(
    one => one.use(meetingCaptionsService),
    ({ consentRequired, consentDecision }) => consentRequired && consentDecision === null,
  );
  useEffect(() => {
    if (!isAsked) return;
    const question = {
      title: t('meetingCaption.consentTitle'),
      body: t('meetingCaption.consentBody'),
      verb: t('meetingCaption.allow'),
    };
    void askToConfirm(shell, question).then(isAllowed => {
      if (isAllowed) void shell.use(meetingCaptionsService).recordConsent('accepted');
    });
    // Back in the meeting, or once it is settled, the question stands in its own place or nowhere.
    const asked = shell.dialogs.getSnapshot().at(-1)!;
    return () => shell.dialogs.close(asked.id);
  }, [shell, t, isAsked]);
}
