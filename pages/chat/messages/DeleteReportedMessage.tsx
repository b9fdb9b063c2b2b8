import { useState } from 'react';
import { useCommunity } from '#communities/joined/useCommunity.ts';
import type { RemedyProps } from '#communities/reports/reportedKinds.ts';
import { getCommunityAccess, hasCommunityPermission } from '#communities/rules/communityPermissions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { systemText } from '#shell/notices/systemText.ts';
import { Button } from '#ui/controls/Button.tsx';
import { announceDeletion } from './announceDeletion.ts';
import { askToDeleteMessage } from './askToDeleteMessage.tsx';
import { messageService } from './messageService.ts';

/** Deletes a message where moderators read what somebody minded about it. */
export function DeleteReportedMessage({ report, disabled, onDone }: RemedyProps) {
  const shell = useShell();
  const community = useCommunity(report.communityId);
  const [isBusy, setBusy] = useState(false);
  if (!community || !hasCommunityPermission(getCommunityAccess(shell.userId, community), 'moderateMessages'))
    return null;

  async function remove() {
    if (!(await askToDeleteMessage(shell, report.evidenceExcerpt ?? ''))) return;
    setBusy(true);
    const messages = shell.use(messageService);
    const version = await messages.readVersion(report.targetId);
    const answer = version.ok ? await messages.deleteMessage(version.data) : version;
    setBusy(false);
    if (shell.hasEnded) return;
    if (announceDeletion(answer)) onDone();
  }
  return (
    <Button size="s" icon="trash" busy={isBusy} disabled={disabled} onClick={() => void remove()}>
      {systemText('context.deleteMessage')}
    </Button>
  );
}
