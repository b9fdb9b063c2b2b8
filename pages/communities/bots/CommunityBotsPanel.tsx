import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { botPlaceholderService, type InstalledBot, requestsPerMinute } from './botPlaceholderService.ts';

/** Programs that take part in the community, and the tokens by which they sign in. */
export function CommunityBotsPanel({ community: { id: communityId } }: ManagementSectionProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const [bots, setBots] = useState(() => botPlaceholderService.listInstalledBots(communityId));
  const [issued, setIssued] = useState<{ botId: string; token: string }>();
  const [removed, setRemoved] = useState<InstalledBot>();

  function take(answer: ServiceResult<readonly InstalledBot[]>, notice: string): void {
    if (answer.ok) {
      setBots(answer.data);
      pushToast(notice, 'success');
    } else pushFailure(answer.error);
  }
  /** A token that holds no longer is no use to anybody. */
  const forget = (botId: string) => setIssued(last => (last?.botId === botId ? undefined : last));
  async function issue(bot: InstalledBot) {
    const answer = await botPlaceholderService.issueTokenOnce(communityId, bot);
    if (!answer.ok) return pushFailure(answer.error);
    setIssued({ botId: bot.id, token: answer.data });
    setBots(botPlaceholderService.listInstalledBots(communityId));
  }
  function revoke(bot: InstalledBot) {
    forget(bot.id);
    take(botPlaceholderService.revokeToken(communityId, bot), t('bots.revoked'));
  }
  function remove({ id }: InstalledBot) {
    setRemoved(undefined);
    forget(id);
    take(botPlaceholderService.removeBot(communityId, id), t('bots.removed'));
  }
  const add = () => take(botPlaceholderService.addBotPlaceholder(communityId), t('bots.installedNotice'));

  if (!bots.length) {
    return (
      <EmptyRoom scene="bench" title={t('bots.empty')} text={t('bots.emptyHint')} verb={t('bots.add')} onAct={add} />
    );
  }
  return (
    <>
      {issued && (
        <Notice
          icon="lock"
          action={{
            label: t('webhook.copyToken'),
            onSelect: () => void copyWithNotice(issued.token, t('webhook.tokenCopied')),
          }}
          onDismiss={() => setIssued(undefined)}
        >
          {t('bots.tokenRule')} <output style={{ overflowWrap: 'anywhere', userSelect: 'all' }}>{issued.token}</output>
        </Notice>
      )}
      {bots.map(bot => {
        const { id, displayName, credential } = bot;
        const isActive = credential !== undefined && !credential.isRevoked;
        return (
          <ListRow
            key={id}
            start={<Icon name="user" size={18} />}
            title={displayName}
            mark={
              <>
                <Tag>{t('bots.badge')}</Tag>
                {credential?.isRevoked && <Tag>{t('privateInvite.revoked')}</Tag>}
              </>
            }
            detail={
              isActive
                ? `${t('bots.token', { prefix: credential.prefix })} · ${t('bots.rate', { count: requestsPerMinute })}`
                : t('bots.noToken')
            }
            end={
              <span>
                {isActive ? (
                  <Button
                    size="s"
                    aria-label={`${t('privateInvite.revoke')}: ${displayName}`}
                    onClick={() => revoke(bot)}
                  >
                    {t('privateInvite.revoke')}
                  </Button>
                ) : (
                  <Button size="s" aria-label={`${t('bots.issue')}: ${displayName}`} onClick={() => void issue(bot)}>
                    {t('bots.issue')}
                  </Button>
                )}
                <IconButton
                  icon="trash"
                  size="s"
                  label={`${tCommon('action.remove')}: ${displayName}`}
                  onClick={() => setRemoved(bot)}
                />
              </span>
            }
          />
        );
      })}
      <Button icon="plus" onClick={add}>
        {t('bots.add')}
      </Button>
      {removed && (
        <ConfirmDialog
          open
          tone="danger"
          title={t('rooms.remove', { name: removed.displayName })}
          body={t('bots.removeHint')}
          verb={t('rooms.confirmRemove')}
          onClose={() => setRemoved(undefined)}
          onConfirm={() => remove(removed)}
        />
      )}
    </>
  );
}
