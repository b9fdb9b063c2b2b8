import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { hasStudio } from '../programme/ownProgram.ts';
import { publisherProgramService } from '../programme/publisherProgramService.ts';

/** On one's own channel. Nothing for those who have never been in the program. */
export function StudioFromProfile({ userId, isOwn }: Pick<ProfilePieceProps, 'userId' | 'isOwn'>) {
  const { t } = useTranslation('publisher');
  const { navigation } = useShell();
  const program = useLoaded(isOwn ? userId : undefined, publisherProgramService.getProgramState);
  if (program.state !== 'there' || !hasStudio(program.data)) return null;
  return (
    <Button icon="trendUp" onClick={() => void navigation.open('creatorStudio')}>
      {t('studio.title')}
    </Button>
  );
}
