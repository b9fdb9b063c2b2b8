import { Toast } from '@base-ui/react/toast';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './ToastRegion.css';

export type ToastTone = 'info' | 'success' | 'error';

const icons: Record<ToastTone, IconName> = { info: 'info', success: 'checkCircle', error: 'warning' };
const toasts = Toast.createToastManager();

interface ToastAction {
  label: string;
  onSelect: () => void;
  /** Takes the toast back when it is aborted. */
  until?: AbortSignal;
}

/**
 * Says something for a moment, without taking the focus. `detail` is a second, quieter line. With an action it stays until
 * the person has dealt with it.
 */
export function pushToast(text: string, tone: ToastTone = 'info', detail?: string, action?: ToastAction) {
  const id = toasts.add({
    title: text,
    description: detail,
    type: tone,
    priority: tone === 'error' ? 'high' : 'low',
    // The same words again only stay longer.
    ...(!action && { id: `${tone} ${text} ${detail}` }),
    ...(action && {
      timeout: 0,
      actionProps: {
        children: action.label,
        onClick() {
          toasts.close(id);
          action.onSelect();
        },
      },
    }),
  });
  action?.until?.addEventListener('abort', () => toasts.close(id));
}

function Toasts() {
  const texts = useUiTexts();
  return Toast.useToastManager().toasts.map(toast => {
    const tone = toast.type as ToastTone;
    return (
      <Toast.Root key={toast.id} toast={toast} className="ui-toast" data-tone={tone}>
        <Icon name={icons[tone]} filled />
        <div>
          <Toast.Title render={<p />} />
          <Toast.Description render={<small />} />
          <Toast.Action render={<Button size="s" />} />
        </div>
        <Toast.Close render={<IconButton icon="close" label={texts.close} size="s" />} />
      </Toast.Root>
    );
  });
}

/** Where the window's toasts appear. Rendered once. */
export function ToastRegion() {
  const texts = useUiTexts();
  return (
    <Toast.Provider toastManager={toasts} timeout={2600} limit={3}>
      <Toast.Portal>
        <Toast.Viewport className="ui-toast-region" aria-label={texts.toasts}>
          <Toasts />
        </Toast.Viewport>
      </Toast.Portal>
    </Toast.Provider>
  );
}
