/*
 * Stands for one frame of a page on the host's side: its address, its name and its place in the
 * tree of frames. Nothing in the class changes url, name or detached, so whoever holds the frame
 * must keep them current.
 */
import type { WebFrameMain as ElectronFrame } from 'electron';
import { nameGaps } from '../namedGaps.ts';

let frames = 0;

export class WebFrameMain implements Partial<Omit<ElectronFrame, 'parent' | 'top'>> {
  url = '';
  name = '';
  detached = false;
  /** Not the system's number: Electron counts page processes itself. */
  processId: number;
  readonly routingId = ++frames;
  readonly frameToken: string;
  readonly parent: WebFrameMain | null;

  constructor(frameToken: string, processId: number, parent: WebFrameMain | null) {
    this.frameToken = frameToken;
    this.processId = processId;
    this.parent = parent;
  }

  get top(): WebFrameMain {
    // Climbs from parent to parent; a frame without a parent is its own top.
    return this.parent?.top ?? this;
  }

  get origin(): string {
    // URL would give the origin of a file address as 'null', so this case comes first. The empty
    // url of a new frame can't be parsed and ends as 'null'.
    if (this.url.startsWith('file:')) return 'file://';
    return URL.canParse(this.url) ? new URL(this.url).origin : 'null';
  }

  isDestroyed() {
    return this.detached;
  }
}
nameGaps('WebFrameMain', WebFrameMain.prototype);
