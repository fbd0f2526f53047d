/*
 * Builds the base plate and a soft shade below the arm without the renderer's own shadow maps.
 * shade() draws the boxes on the SHADE layer from below into a small picture whose alpha is the
 * darkness, then blurs it across and down. The plate and the ground both wear that picture as
 * their map, so shade() has to run before the scene is drawn, and again once the arm has moved. It
 * leaves the canvas as the render target and the clear alpha at 0.
 */
import {
  BufferAttribute,
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshPhongMaterial,
  OrthographicCamera,
  RingGeometry,
  ShaderMaterial,
  WebGLRenderTarget,
  type BufferGeometry,
  type MeshBasicMaterialParameters,
  type Scene,
  type WebGLRenderer,
} from 'three'
import { FullScreenQuad } from 'three/examples/jsm/postprocessing/Pass.js'
import { SHADE } from './arm'

const PLATE = { radius: 0.4, height: 0.05, middle: -0.52 }
/**
 * The ground is level with the plate's underside: -0.52 - 0.05 / 2 = -0.545.
 */
const GROUND = PLATE.middle - PLATE.height / 2
/** How far around the arm and how high above the ground it still casts a shade, in m. */
const REACH = 1.2
const HEIGHT = 1.1
/**
 * The picture spans 2 * 1.2 m, so a pixel covers 2.5 cm.
 */
const PIXELS = 96

/** The base plate, and the soft shade that the arm casts on it and on the ground. */
export class Ground {
  readonly root = new Group()
  readonly plate = new Group()
  /** An eye that looks up from the ground: what is nearest casts the darkest shade. */
  private eye = new OrthographicCamera(-REACH, REACH, REACH, -REACH, 0, HEIGHT)
  private picture = new WebGLRenderTarget(PIXELS, PIXELS)
  private halfBlurred = new WebGLRenderTarget(PIXELS, PIXELS)
  private nearness = nearness()
  private blur = new FullScreenQuad(blurring())

  constructor() {
    this.eye.position.z = GROUND
    // Half a turn about x makes the camera look along +z, which also turns its up to -y;
    // seenFromBelow() makes up for that.
    this.eye.rotation.x = Math.PI
    // The plate and the ground are not on this layer, so they cast no shade on themselves.
    this.eye.layers.set(SHADE)
    this.eye.updateMatrixWorld()

    const { radius, height, middle } = PLATE
    const shade = shadow({ map: this.picture.texture, opacity: 0.6 })
    const disc = new Mesh(
      new CylinderGeometry(radius, radius, height, 64).rotateX(Math.PI / 2),
      new MeshPhongMaterial({ color: '#eef0f3', specular: '#111' }),
    )
    disc.position.z = middle
    const onDisc = new Mesh(seenFromBelow(new CircleGeometry(radius, 64)), shade)
    // A millimetre above the top face, or the two would flicker through each other.
    onDisc.position.z = middle + height / 2 + 0.001
    const onGround = new Mesh(seenFromBelow(new CircleGeometry(REACH, 32)), shade)
    const aroundDisc = new Mesh(fadingRing(radius, 1.9 * radius), shadow({ vertexColors: true }))
    // Both may lie at one height, as neither writes depth and so neither hides the other.
    onGround.position.z = aroundDisc.position.z = GROUND
    this.plate.add(disc, onDisc, aroundDisc)
    this.root.add(onGround, this.plate)
  }

  /** Draws the arm's shade anew. */
  shade(renderer: WebGLRenderer, scene: Scene) {
    const { background } = scene
    // A background would fill the picture and count as shade; with none and a clear alpha of 0,
    // empty pixels stay without shade.
    Object.assign(scene, { background: null, overrideMaterial: this.nearness })
    renderer.setClearAlpha(0)
    renderer.setRenderTarget(this.picture)
    renderer.clear()
    renderer.render(scene, this.eye)
    Object.assign(scene, { background, overrideMaterial: null })

    // Two passes take 9 + 9 samples a pixel where a square blur would take 81. A target can't be
    // read while it is drawn to, hence the second one; the result must end in picture, which the
    // materials show.
    this.smear(renderer, this.picture, this.halfBlurred, [1 / PIXELS, 0])
    this.smear(renderer, this.halfBlurred, this.picture, [0, 1 / PIXELS])
    renderer.setRenderTarget(null)
  }

  release() {
    this.picture.dispose()
    this.halfBlurred.dispose()
    this.nearness.dispose()
    // The quad's own dispose() frees its geometry alone, not the material.
    this.blur.material.dispose()
    this.blur.dispose()
  }

  private smear(
    renderer: WebGLRenderer,
    from: WebGLRenderTarget,
    to: WebGLRenderTarget,
    step: number[],
  ) {
    const { uniforms } = this.blur.material as ShaderMaterial
    uniforms.image.value = from.texture
    uniforms.step.value = step
    renderer.setRenderTarget(to)
    this.blur.render(renderer)
  }
}

const shadow = (look: MeshBasicMaterialParameters) =>
  new MeshBasicMaterial({ ...look, transparent: true, depthWrite: false })

/** Lays the picture of the shade over a flat shape. */
function seenFromBelow(shape: BufferGeometry) {
  // Maps x and y from -REACH..REACH to 0..1, with y reversed: the point (0.4, 0.4) reads the
  // picture at about (0.67, 0.33). The plate and the ground thus show the same shade in the same
  // place.
  const { position, uv } = shape.attributes
  for (let i = 0; i < uv.count; i++) {
    uv.setXY(i, 0.5 + position.getX(i) / (2 * REACH), 0.5 - position.getY(i) / (2 * REACH))
  }
  return shape
}

function fadingRing(inner: number, outer: number) {
  // Five bands give the curve vertices to follow; with one, the fade would be a straight line
  // between the rims.
  const ring = new RingGeometry(inner, outer, 64, 5)
  const { position } = ring.attributes
  const colors = new Float32Array(4 * position.count) // black
  for (let i = 0; i < position.count; i++) {
    const radius = Math.hypot(position.getX(i), position.getY(i))
    // Alpha is 0.25 at the plate's rim, about 0.03 halfway and 0 at the outer edge.
    colors[4 * i + 3] = 0.25 * ((outer - radius) / (outer - inner)) ** 3
  }
  return ring.setAttribute('color', new BufferAttribute(colors, 4))
}

/**
 * Depth runs from -1 at the ground to 1 at HEIGHT, so nearness falls from 1 to 0, and squaring it
 * thins the shade quickly: a part halfway up, at 0.55 m, gives 0.25.
 */
const nearness = () =>
  new ShaderMaterial({
    side: DoubleSide,
    vertexShader: `
    varying float nearness;
    void main() {
      gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      nearness = 0.5 - 0.5 * gl_Position.z;
    }`,
    fragmentShader: `
    varying float nearness;
    void main() { gl_FragColor = vec4(0.0, 0.0, 0.0, nearness * nearness); }`,
  })

/**
 * Nine samples, 1.3 pixels apart, reach 5.2 pixels or 13 cm to each side. Dividing by the sum of
 * the weights keeps an evenly dark area as dark as it was.
 */
const blurring = () =>
  new ShaderMaterial({
    depthTest: false,
    depthWrite: false,
    uniforms: { image: { value: null }, step: { value: null } },
    vertexShader: `
      varying vec2 place;
      void main() { place = uv; gl_Position = vec4(position.xy, 0.0, 1.0); }`,
    fragmentShader: `
      uniform sampler2D image;
      uniform vec2 step;
      varying vec2 place;
      void main() {
        float shade = 0.0;
        float weights = 0.0;
        for (float i = -4.0; i <= 4.0; i++) {
          float weight = exp(-i * i / 8.0);
          shade += weight * texture2D(image, place + 1.3 * i * step).a;
          weights += weight;
        }
        gl_FragColor = vec4(0.0, 0.0, 0.0, shade / weights);
      }`,
  })
