import { Button } from '#ui/controls/Button.tsx';
import './EmptyRoom.css';

/* In the document and not in an `img`: there the colours of the theme wouldn't reach them. */
const drawings = import.meta.glob<string>('./scenes/*.svg', { eager: true, query: '?raw', import: 'default' });

export type Scene =
  /** Nobody here. */
  | 'bench'
  /** No messages. */
  | 'letterbox'
  /** A place that has just begun. */
  | 'campfire'
  /** Nothing planned. */
  | 'calendar'
  /** Nothing found. */
  | 'telescope'
  /** Nobody live. */
  | 'microphone'
  /** Nothing kept. */
  | 'shelf'
  /** No connection. */
  | 'lighthouse'
  /** Somebody's own room. */
  | 'door';

interface EmptyRoomProps {
  scene: Scene;
  title: string;
  /** One sentence. */
  text?: string | undefined;
  /** The obvious next step. Its button appears only with both a verb and an action. */
  verb?: string | undefined;
  onAct?: (() => void) | undefined;
  /** For panels and popovers. */
  small?: boolean | undefined;
}

/** A room with nothing in it yet is still a room: a scene, a title, one sentence, at the same height everywhere. */
export const EmptyRoom = ({ scene, title, text, verb, onAct, small }: EmptyRoomProps) => (
  <div className="ui-empty-room" data-small={small} role="status">
    <svg
      viewBox="0 0 288 168"
      preserveAspectRatio="xMidYMid slice"
      aria-hidden="true"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the application
      dangerouslySetInnerHTML={{ __html: drawings[`./scenes/${scene}.svg`] ?? '' }}
    />
    <strong>{title}</strong>
    {text && <p>{text}</p>}
    {verb && onAct && <Button onClick={onAct}>{verb}</Button>}
  </div>
);
