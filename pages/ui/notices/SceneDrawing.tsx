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

/** A room without people, drawn in the colours of the theme. */
export const SceneDrawing = ({ scene }: { scene: Scene }) => (
  <svg
    viewBox="0 0 288 168"
    preserveAspectRatio="xMidYMid slice"
    aria-hidden="true"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the application
    dangerouslySetInnerHTML={{ __html: drawings[`./scenes/${scene}.svg`] ?? '' }}
  />
);
