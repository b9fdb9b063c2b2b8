import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import type { Scene } from '#ui/notices/SceneDrawing.tsx';

/** A section with nothing in it keeps its heading, and gets a small scene. */
export const Nothing = (room: { scene: Scene; title: string; text: string }) => (
  <div className="people-page-nothing">
    <EmptyRoom {...room} small />
  </div>
);
