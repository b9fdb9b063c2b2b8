import { useEffect, useState } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { LiveCaptionStatus } from '../liveCaptionStatus.ts';

/** In which language a viewer hears the broadcaster. The choice holds for as long as the same captions run. */
export function useDub(status: LiveCaptionStatus | null, isPossible: boolean) {
  const { use } = useShell();
  const { workerIdentity: worker, broadcasterIdentity: publisher, roomName } = status ?? {};
  const isOffered = isPossible && status?.status === 'active' && worker !== undefined;
  const languages = isOffered ? status.dubTargets : [];
  const [choice, setChoice] = useState<{ readonly worker: string; readonly language: UiLanguageCode | null }>();
  const chosen = choice?.worker === worker ? choice?.language : null;
  const language = languages.find(one => one === chosen) ?? null;
  useEffect(() => {
    if (!language || !worker || !publisher || !roomName) return;
    const { service } = use(voiceSession);
    service?.setLiveDubRoute({ worker, publisher, roomName, target: language });
    return () => service?.setLiveDubRoute(null);
  }, [use, language, worker, publisher, roomName]);
  return {
    languages,
    language,
    choose: (language: UiLanguageCode | null) => worker && setChoice({ worker, language }),
  };
}
