/** For tests: plays at once whatever it is given, and says what a browser's element would. */
export class SampleSound extends EventTarget {
  paused = true;
  ended = false;
  duration = 600;
  currentTime = 0;
  src = '';
  async play() {
    this.paused = false;
    this.tell('playing');
  }
  pause() {
    this.paused = true;
    this.tell('pause');
  }
  load() {}
  removeAttribute() {
    this.src = '';
  }
  tell(name: string) {
    this.dispatchEvent(new Event(name));
  }
  hearUntil(position: number) {
    this.currentTime = position;
    this.tell('timeupdate');
  }
}
