import type { ReactNode } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { type Scene, SceneDrawing } from './SceneDrawing.tsx';
import './EmptyRoom.css';

interface EmptyRoomProps {
  scene: Scene;
  title: ReactNode;
  /** One sentence. */
  text?: string | undefined;
  /** The obvious next step. Its button appears only with both a verb and an action. */
  verb?: string | undefined;
  onAct?: (() => void) | undefined;
  /** `primary` where nothing else in view is the next step. */
  kind?: 'default' | 'primary';
  /** For panels and popovers. */
  small?: boolean | undefined;
  /** What people can do there, where one button isn't enough. */
  children?: ReactNode;
}

/** A room with nothing in it yet is still a room: a scene, a title, one sentence, at the same height everywhere. */
export const EmptyRoom = ({ scene, title, text, verb, onAct, kind = 'default', small, children }: EmptyRoomProps) => (
  <div className="ui-empty-room" data-small={small} role="status">
    <SceneDrawing scene={scene} />
    <strong>{title}</strong>
    {text && <p>{text}</p>}
    {verb && onAct && (
      <Button kind={kind} onClick={onAct}>
        {verb}
      </Button>
    )}
    {children}
  </div>
);
