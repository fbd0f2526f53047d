import { PerspectiveCamera, Scene, WebGLRenderer } from 'three'
import { dispose } from './dispose'
import type { Glide } from './glide'

const SOFTWARE = /swiftshader|llvmpipe|software|basic render/i

/** ms after which a movement is over. */
const PAUSE = 100
const UNSEEN = { width: 640, height: 480 } // px

/** Renderers of views that are gone. A new one would have to compile all shaders again. */
const spareRenderers: WebGLRenderer[] = []

/** Draws a scene into an element, and only when something in it has changed. */
export class Stage {
  readonly scene = new Scene()
  readonly camera = new PerspectiveCamera(30, 1, 0.1, 100)
  readonly renderer = spareRenderers.pop() ?? new WebGLRenderer()
  /** What moves by itself until it has arrived. */
  readonly glides: Glide[] = []
  private frame = 0
  private lastFrame = 0
  private rest?: ReturnType<typeof setTimeout>
  private isSharp = true
  private hasCard = !SOFTWARE.test(rendererName(this.renderer))
  private size = new ResizeObserver(() => this.fit())

  constructor(
    private place: HTMLElement,
    private draw: () => void,
  ) {
    this.renderer.autoClear = false
    this.scene.add(this.camera)
    place.append(this.renderer.domElement)
    this.renderer.domElement.addEventListener('webglcontextrestored', this.changed)
    this.size.observe(place)
  }

  /** To be called whenever something should look different now. */
  changed = () => {
    this.frame ||= requestAnimationFrame((now) => {
      this.frame = 0
      if (!this.place.clientWidth) return // nobody sees it until `fit` draws it again
      const isMoving = this.glides.map((glide) => glide.step(now)).includes(true)
      this.sharpen(!isMoving && now - this.lastFrame > PAUSE)
      this.lastFrame = now
      this.draw()

      clearTimeout(this.rest)
      if (isMoving) this.changed()
      else if (!this.isSharp) this.rest = setTimeout(this.changed, PAUSE)
    })
  }

  /** Twice the pixels make smooth edges; without a graphics card only when all rests. */
  private sharpen(isAtRest: boolean) {
    this.isSharp = isAtRest || this.hasCard
    const ratio = this.isSharp ? Math.max(2, devicePixelRatio) : devicePixelRatio
    if (ratio !== this.renderer.getPixelRatio()) this.renderer.setPixelRatio(ratio)
  }

  /** Fills its element. A hidden one has no size: then the last picture stays. */
  private fit() {
    const { clientWidth, clientHeight } = this.place
    if (clientWidth && clientHeight) this.resize(clientWidth, clientHeight)
  }

  /** A picture may be asked for before the view has been laid out, or of one that was never seen. */
  ensureSize() {
    if (this.renderer.domElement.style.width) return
    this.resize(this.place.clientWidth || UNSEEN.width, this.place.clientHeight || UNSEEN.height)
  }

  private resize(width: number, height: number) {
    this.camera.aspect = width / height
    this.camera.updateProjectionMatrix()
    this.renderer.setSize(width, height)
    this.sharpen(true)
    this.draw() // at once: the new size has emptied the canvas
    this.changed() // the arm may have moved while the view was hidden
  }

  release() {
    cancelAnimationFrame(this.frame)
    clearTimeout(this.rest)
    this.size.disconnect()
    dispose(this.scene)
    const { domElement } = this.renderer
    domElement.removeEventListener('webglcontextrestored', this.changed)
    domElement.remove()
    if (this.renderer.getContext().isContextLost()) return this.renderer.dispose()
    this.renderer.setSize(0, 0) // it holds no picture
    domElement.style.width = domElement.style.height = ''
    spareRenderers.push(this.renderer)
  }
}

function rendererName(renderer: WebGLRenderer) {
  const context = renderer.getContext()
  const names = context.getExtension('WEBGL_debug_renderer_info')
  return names ? String(context.getParameter(names.UNMASKED_RENDERER_WEBGL)) : ''
}
