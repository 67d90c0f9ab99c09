/**
 * The parts of the engine that the client contains: half of it. vite.config.ts puts this file in the place of 'phaser'.
 * Types and unit tests know the whole engine. A part that is missing here is undefined in the browser: add it.
 */

// What every scene consists of. These modules register themselves.
import 'phaser/src/cameras/2d/CameraManager.js'
import 'phaser/src/events/EventEmitter.js'
import 'phaser/src/gameobjects/DisplayList.js'
import 'phaser/src/gameobjects/UpdateList.js'
import 'phaser/src/input/InputPlugin.js'
import 'phaser/src/loader/LoaderPlugin.js'
import 'phaser/src/scene/ScenePlugin.js'
import 'phaser/src/time/Clock.js'
import 'phaser/src/tweens/TweenManager.js'

// What `scene.load` can load, and `scene.add` can add
import 'phaser/src/loader/filetypes/ImageFile.js'
import 'phaser/src/gameobjects/container/ContainerFactory.js'
import 'phaser/src/gameobjects/graphics/GraphicsFactory.js'
import 'phaser/src/gameobjects/image/ImageFactory.js'
import 'phaser/src/gameobjects/particles/ParticleEmitterFactory.js'
import 'phaser/src/gameobjects/shape/arc/ArcFactory.js'
import 'phaser/src/gameobjects/shape/ellipse/EllipseFactory.js'
import 'phaser/src/gameobjects/shape/rectangle/RectangleFactory.js'
import 'phaser/src/gameobjects/sprite/SpriteFactory.js'
import 'phaser/src/gameobjects/text/TextFactory.js'

// What the code reaches by name, as `Phaser.Game`
import CanvasPool from 'phaser/src/display/canvas/CanvasPool.js'
import Container from 'phaser/src/gameobjects/container/Container.js'
import Image from 'phaser/src/gameobjects/image/Image.js'
import Sprite from 'phaser/src/gameobjects/sprite/Sprite.js'
import Text from 'phaser/src/gameobjects/text/Text.js'
import Rectangle from 'phaser/src/geom/rectangle/Rectangle.js'
import CanvasRenderer from 'phaser/src/renderer/canvas/CanvasRenderer.js'
import RendererEvents from 'phaser/src/renderer/events/index.js'
import WebGLRenderer from 'phaser/src/renderer/webgl/WebGLRenderer.js'
import SceneEvents from 'phaser/src/scene/events/index.js'

export { AUTO, WEBGL } from 'phaser/src/const.js'
export { default as Game } from 'phaser/src/core/Game.js'
export { default as Math } from 'phaser/src/math/index.js'
export { default as BlendModes } from 'phaser/src/renderer/BlendModes.js'
export { default as Scale } from 'phaser/src/scale/index.js'
export { default as Scene } from 'phaser/src/scene/Scene.js'
export { default as Textures } from 'phaser/src/textures/index.js'
export const Display = { Canvas: { CanvasPool } }
export const GameObjects = { Container, Image, Sprite, Text }
export const Geom = { Rectangle }
export const Renderer = { Canvas: { CanvasRenderer }, Events: RendererEvents, WebGL: { WebGLRenderer } }
export const Scenes = { Events: SceneEvents }
