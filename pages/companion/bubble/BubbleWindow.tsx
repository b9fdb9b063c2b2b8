import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { home } from '../home/home.ts';
import { useLent } from '../lending/useLent.ts';
import './BubbleWindow.css';

/** The least there is: what waits, as a number. */
export const BubbleWindow = (props: WindowProps) => (
  <PersonsWindow {...props}>
    <Bubble />
  </PersonsWindow>
);

function Bubble() {
  const { t } = useTranslation('messaging');
  const { standing } = useLent(home);
  const unread = standing.status === 'there' ? standing.state.conversations.filter(one => one.unreadCount > 0) : [];
  const count = unread.reduce((sum, { unreadCount }) => sum + unreadCount, 0);
  const [latest] = unread;
  const label = count ? t('list.unreadAria', { count }) : 'Corvela';
  return (
    <div className="companion-bubble">
      <button
        type="button"
        aria-label={label}
        onClick={() =>
          void bridge()?.companion?.openWindow(latest ? { type: 'chat', conversationId: latest.id } : { type: 'home' })
        }
      >
        <BrandMark size={34} />
      </button>
      <Count value={count} />
    </div>
  );
}
