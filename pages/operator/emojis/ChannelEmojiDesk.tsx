import { useFresh } from '#business/contract/useFresh.ts';
import { EmojiReviewList } from '#creator/subscriptions/EmojiReviewList.tsx';
import { emojiAddresses } from '#creator/subscriptions/emojiAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskPage } from '../center/DeskPage.tsx';
import { deskLists } from '../center/deskLists.ts';
import { useAccessCheck } from '../center/useAccessCheck.ts';
import { emojiQueue } from './emojiQueue.ts';
import './ChannelEmojiDesk.css';

/** What creators would like to give to those who support them, and what somebody has reported of it. */
export function ChannelEmojiDesk() {
  const { t } = useTranslation('operations');
  const { use } = useShell();
  const waiting = useFresh('emojis', () => emojiQueue.list(use(emojiAddresses)));
  useAccessCheck(waiting);
  return (
    <DeskPage onRefresh={waiting.reload}>
      <ScrollArea>
        <WhenLoaded loaded={waiting} skeleton={<Skeleton shape="line" rows={3} />}>
          {({ data }) =>
            data.length ? (
              <div className="operator-emojis">
                {data.some(({ state }) => state === 'approved') && <Notice>{t('reportedEmojis')}</Notice>}
                <EmojiReviewList
                  emojis={data}
                  onDecided={() => {
                    deskLists.forget();
                    waiting.reload();
                  }}
                />
              </div>
            ) : (
              <EmptyRoom scene="letterbox" title={t('decide.none')} />
            )
          }
        </WhenLoaded>
      </ScrollArea>
    </DeskPage>
  );
}
