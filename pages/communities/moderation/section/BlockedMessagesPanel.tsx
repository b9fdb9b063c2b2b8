import { messageModerationFilterService } from '#chat/messages/messageModerationFilterService.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';

/** What this device has kept from being sent. */
export function BlockedMessagesPanel({ communityId }: { communityId: string }) {
  const { t } = useTranslation('community');
  const blocked = useShell().use(messageModerationFilterService).getRecentBlockedItems(communityId);
  return (
    <section>
      <GroupHeading
        count={blocked.length || t('moderation.noBlocked')}
        hint={t(blocked.length ? 'moderation.blockedHint' : 'moderation.noBlockedHint')}
      >
        {t('moderation.blocked')}
      </GroupHeading>
      {blocked.map(({ id, rule, reason, createdAt }) => (
        <ListRow
          key={id}
          start={<Icon name="lock" size={18} />}
          title={rule.replaceAll('_', ' ')}
          mark={<Tag>{t('moderation.blockedAction')}</Tag>}
          detail={`${reason} · ${dateTimeService.formatCompactDateTime(createdAt)}`}
        />
      ))}
    </section>
  );
}
