import { OrthographicCamera, Scene, Vector2, type Camera, type WebGLRenderer } from 'three'
import { dispose } from './dispose'
import { namedFrameMark } from './marks'

/** The axes of the base in a corner of the picture, turned as the arm is. */
export class Corner {
  private scene = new Scene().add(namedFrameMark())
  private camera = new OrthographicCamera(-1.5, 1.5, 1.5, -1.5, 0, 10)

  draw(renderer: WebGLRenderer, eye: Camera) {
    this.camera.quaternion.copy(eye.quaternion)
    this.camera.position.set(0, 0, 5).applyQuaternion(eye.quaternion)
    const side = Math.max(80, 0.2 * renderer.getSize(new Vector2()).x)
    renderer.clearDepth()
    renderer.setViewport(0, 0, side, side)
    renderer.render(this.scene, this.camera)
  }

  release() {
    dispose(this.scene)
  }
}
