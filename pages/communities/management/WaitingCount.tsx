import { useAfterPicture } from '#core/loading/useAfterPicture.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { useWaiting } from './useWaiting.ts';

interface WaitingCountProps {
  communityId: string;
  access: CommunityAccess;
}

/** How much somebody has to decide in a community, beside the way there. */
export function WaitingCount(props: WaitingCountProps) {
  return useAfterPicture() && <CountNow {...props} />;
}

function CountNow({ communityId, access }: WaitingCountProps) {
  const { t } = useTranslation('community');
  const { reports, requests } = useWaiting(communityId, access);
  const count = reports.length + requests.length;
  return <Count value={count} label={`${t('waiting.title')}: ${count}`} />;
}
